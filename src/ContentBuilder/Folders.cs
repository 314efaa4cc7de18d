using System.Reflection;

namespace Quarn.ContentBuilder;

/// <summary>The paths of content and code in this repository; the project file writes them into the assembly.</summary>
internal static class Folders
{
    public static string Sources => Get("ContentSourceFolder");

    public static string Output => Get("ContentFolder");

    public static string ClientCode => Get("ClientCodeFolder");

    private static string Get(string name) => typeof(Folders).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(entry => entry.Key == name).Value!;
}
