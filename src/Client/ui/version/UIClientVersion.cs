/*
 * Joins the texts of the ICurrentVersionInfoProvider instances into a label, shown only while two
 * flags are both true: one set from the build type in OnInit, one flipped by SwitchActiveByDebug.
 * OnInit also subscribes UpdateLabel to LogReporterModel.Modified, which rebuilds the text until
 * OnDispose unsubscribes.
 */
using System.Text;
using ObrelEngine.Utils;

namespace SystemUI;

/// <summary>The version label in the corner, which tells developers which build they are looking at.</summary>
public sealed class UIClientVersion : ContextInstance
{
    private const string ReleaseContentColor = "00FFFFFF";

    private Label? label_;
    private bool activeByVersionType_;
    private bool activeByDebug_;
    private List<ICurrentVersionInfoProvider>? list_;

    public void UpdateLabel()
    {
        // Without a template in the canvas config there is no label, and every update ends here.
        if (!label_.Exists())
            return;
        var isShown = activeByVersionType_ && activeByDebug_;
        // A hidden label keeps its old text; switching it on passes through here and refreshes it.
        if (isShown)
        {
            label_.Text = GetInfoString();
            (label_.Transform as RectTransform).OrNone()?.SetWidth(label_.PreferredWidth);
            if (CompileConstants.CONTENT_IS_RELEASE || CompileConstants.CONTENT_IS_PRE)
                label_.Color = ColorUtils.HexToColor(ReleaseContentColor);
        }

        label_.SceneObject.SetActive(isShown);
    }

    public void SwitchActiveByDebug()
    {
        // While hideVersionLabel is set, this can only turn the flag off.
        activeByDebug_ = !activeByDebug_ && !UISystemDeveloperSettings.hideVersionLabel;
        UpdateLabel();
    }

    public string GetInfoString()
    {
        // Created on the first call and then kept. OrderBy is stable, so equal Sort values keep
        // the scanner's order.
        list_ ??= [.. AssemblyScannerUtils.CreateInstances<ICurrentVersionInfoProvider>(context.assemblyScanner).OrderBy(part => part.Sort)];
        var text = new StringBuilder();
        foreach (var provider in list_)
        {
            if (!provider.GetInfo(out var info))
                continue;
            // Added only after existing text, so a skipped provider leaves no gap.
            if (text.Length > 0)
                text.Append(' ');
            text.Append(string.IsNullOrEmpty(provider.Color) ? info : $"<color=#{provider.Color.TrimStart('#')}>[{info}]</color>");
        }

        return text.ToString();
    }

    protected override void OnInit()
    {
        var canvas = GetSharedObject<UISystemCanvas>();
        if (canvas.Config.ClientVersion.OrNone() is { } template)
            label_ = canvas.Add(template);
        activeByDebug_ = !UISystemDeveloperSettings.hideVersionLabel;
        activeByVersionType_ = !CompileConstants.RETAIL;
        UpdateLabel();
        LogReporterModel.Modified += UpdateLabel;
    }

    protected override void OnDispose() => LogReporterModel.Modified -= UpdateLabel;
}
