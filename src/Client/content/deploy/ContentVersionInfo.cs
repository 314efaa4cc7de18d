namespace ObrelEngine;

/// <summary>The version server's response. The fields are the keys of its JSON; each may be missing.</summary>
public sealed class ContentVersionInfo
{
    public ContentBundleInfo?[]? bundle_builds;
    public MaxDeployVersion?[]? max_deploy_versions;

    /// <summary>The newest version of the deploy.</summary>
    public string? deploy;

    /// <summary>The oldest version that may still be played.</summary>
    public string? deploy_min;
    public PathInfo?[]? patches;
    public string? settings;
    public DataCenter?[]? data_centers;
    public string? env;

    /// <summary>Base addresses of the files.</summary>
    public string[]? content_urls;
    public string? api_url;
}

/// <summary>The part of the version server's response for one family of builds.</summary>
public sealed class ContentBundleInfo
{
    /// <summary>Empty in the row for all builds of the family.</summary>
    public string? build;
    public string? build_min;

    /// <summary>The platform.</summary>
    public string? pf;

    /// <summary>The game's page in the store.</summary>
    public string? url;

    /// <summary>The application's identifier.</summary>
    public string? bid;
    public string? content_url;
    public string? settings;
    public string? client_patch_settings;
    public int maintenance;
    public int maintenance_test;
    public int maintenance_time;
}

public sealed class MaxDeployVersion
{
    public string? max_deploy_version;
    public string? patch_url;
}

/// <summary>The patch for one version of the deploy.</summary>
public sealed class PathInfo
{
    public string? version;
    public string? url;
}

public sealed class DataCenter
{
    public string? title;
    public string? url;
}
