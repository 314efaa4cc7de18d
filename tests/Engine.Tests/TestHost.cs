/*
 * Starts a headless host with this test assembly as its game assembly.
 */
namespace Quarn.Engine.Tests;

internal static class TestHost
{
    public static HeadlessHost Start() => new(new HostOptions { GameAssemblies = [typeof(TestHost).Assembly] });
}
