/*
 * Supplies parts of the version label. The base class turns a nullable Info into the result of
 * GetInfo, so a part drops out by returning null, and its empty Color makes UIClientVersion append
 * the text without brackets. The number passed to the base constructor sets the place, lower
 * first.
 */
using System.Diagnostics.CodeAnalysis;

namespace SystemUI;

/// <summary>A part of the version label in the label's own colour.</summary>
public abstract class PlainVersionInfoProvider(int sort) : ICurrentVersionInfoProvider
{
    public string Color => "";

    public int Sort => sort;

    /// <summary>The text to show; null shows nothing.</summary>
    protected abstract string? Info { get; }

    public bool GetInfo([NotNullWhen(true)] out string? info) => (info = Info) is not null;
}

public sealed class PlatformCurrentVersionInfoProvider() : PlainVersionInfoProvider(1)
{
    protected override string Info => CompileConstants.PLATFORM.ToLowerInvariant();
}

public sealed class EditorCurrentVersionInfoProvider() : PlainVersionInfoProvider(2)
{
    protected override string? Info => CompileConstants.EDITOR ? "Editor" : null;
}

public sealed class ContentTypeInfoProvider() : PlainVersionInfoProvider(3)
{
    protected override string Info => CompileConstants.CONTENT_TYPE;
}

/// <summary>
/// Shares sort number 3 with ContentTypeInfoProvider, so the scanner's order decides which of the
/// two comes first.
/// </summary>
public sealed class CurrentBuildVersionInfoProvider() : PlainVersionInfoProvider(3)
{
    protected override string? Info => Resources.LoadText("version") is { } version ? VersionUtil.GetThreePartsVersion(version) : null;
}

public sealed class DeployVersionInfoProvider() : PlainVersionInfoProvider(10)
{
    protected override string? Info => LogReporterModel.TryGet("deploy_version", out var version) ? version : null;
}
