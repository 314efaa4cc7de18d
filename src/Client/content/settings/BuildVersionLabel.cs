namespace GameSettingsCommon;

/// <summary>Writes the version of this build into a label.</summary>
public sealed class BuildVersionLabel
{
    public BuildVersionLabel(Label label)
    {
        if (Resources.LoadText("version") is { } version)
            label.Text = VersionUtil.GetThreePartsVersion(version);
    }
}
