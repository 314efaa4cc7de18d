using ObrelEngine.Utils;

[Placeholder("developer settings")]
public sealed class DeveloperSettingsAssign(IAssemblyScanner scanner)
{
    public void Init() => scanner.TrySetEditorNextCall(CompileConstants.EDITOR);
}
