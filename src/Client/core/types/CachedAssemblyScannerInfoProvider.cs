using System.Diagnostics.CodeAnalysis;

namespace ObrelEngine.Utils;

/// <summary>Names the assembly scanner on the version label when it is the unusual one: cached in the editor, dynamic elsewhere.</summary>
public sealed class CachedAssemblyScannerInfoProvider : ICurrentVersionInfoProvider
{
    public string Color => "FFEB04FF";

    public int Sort => 0;

    public bool GetInfo([NotNullWhen(true)] out string? info)
    {
        var isDynamic = Context.root.assemblyScanner is DynamicAssemblyScanner;
        info = isDynamic == CompileConstants.EDITOR ? null : isDynamic ? "DynamicAssembly" : "CachedAssembly";
        return info is not null;
    }
}
