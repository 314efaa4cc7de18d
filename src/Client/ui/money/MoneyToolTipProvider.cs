using System.Diagnostics.CodeAnalysis;
using MoneyContent;

namespace MoneyModule;

/// <summary>Screens register a tooltip text for a currency here, and the widgets that show the currency look it up.</summary>
public sealed class MoneyToolTipProvider : SharedObjectWithDisposeFlagCheck
{
    private readonly Dictionary<int, Func<string?>> providers_ = [];

    public void SetProvider(CachedContentLink<MoneyEntry> id, Func<string?> provider) => providers_[id.Id] = provider;

    /// <returns>False without a provider, and for an empty text.</returns>
    public bool GetToolTip(CachedContentLink<MoneyEntry> id, [NotNullWhen(true)] out string? text)
    {
        text = providers_.GetValueOrDefault(id.Id)?.Invoke();
        return !string.IsNullOrEmpty(text);
    }

    protected override void OnDispose() => providers_.Clear();
}
