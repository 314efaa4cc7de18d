/*
 * Declares a static class without members, so only its name is usable, as in typeof.
 */
namespace Quarn.Engine;

internal static class AssemblyMarker;
