namespace Quarn.Tests;

/// <summary>A test that is skipped on every system but Linux.</summary>
internal sealed class LinuxFactAttribute : FactAttribute
{
    public LinuxFactAttribute(string reason) => Skip = OperatingSystem.IsLinux() ? null : $"Linux only: {reason}";
}
