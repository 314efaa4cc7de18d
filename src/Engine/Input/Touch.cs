/*
 * Carries one finger's state as an immutable value that compares field by field.
 */
using System.Numerics;

namespace Quarn.Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Canceled }

public readonly record struct Touch(int FingerId, Vector2 Position, TouchPhase Phase, float SecondsSinceChange);
