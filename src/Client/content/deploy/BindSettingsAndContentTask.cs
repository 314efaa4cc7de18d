namespace ObrelEngine;

/// <summary>Binds the loaded tables: once it has completed, links resolve to their rows and the typed settings exist.</summary>
public sealed class BindSettingsAndContentTask : ParseContentTask
{
    /// <summary>Orders maps by the names of their classes.</summary>
    public static int MapSorting(ContentMapBase a, ContentMapBase b) => StringComparer.InvariantCulture.Compare(a.GetType().Name, b.GetType().Name);

    protected override void Parse(CancellationToken cancellation) => ContentBinding.Bind(context.content!, context.assemblyScanner);
}
