/*
 * Carries rays into queries and hits out; Direction may have any finite length above zero.
 */
using System.Numerics;

namespace Quarn.Engine;

public readonly record struct Ray(Vector3 Origin, Vector3 Direction);

public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);
