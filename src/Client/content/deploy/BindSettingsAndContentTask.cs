namespace ObrelEngine;

/// <summary>From its end on, links find their rows and the typed settings exist.</summary>
public sealed class BindSettingsAndContentTask : ParseContentTask
{
    protected override void Parse(CancellationToken cancellation) => ContentBinding.Bind(context.content!, context.assemblyScanner);
}
