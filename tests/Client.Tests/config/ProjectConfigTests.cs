/*
 * Checks how ProjectConfigs finds typed configurations in the resources bundle of a content
 * folder. Start writes the given JSON assets into that bundle and then starts a HeadlessHost on
 * the folder; the test asks ProjectConfigs.Get for a type and compares its fields. The folder
 * belongs to the test instance and is deleted with it, while each host is disposed by the test
 * that started it.
 */
using System.Text;
using Quarn.Client.Tests.Core;

namespace Quarn.Client.Tests.Config;

public sealed class ProjectConfigTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quarn-config").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void TheServersOfThisBuildAreFound()
    {
        // The two entries differ only in the case of their name, so getting "b" shows that "Prod"
        // is matched exactly.
        using var host = Start(
            ("servers.asset", """{"type":"ServerConfig","fields":{"Configs":[{"Server":"prod","contentURL":"a"},{"Server":"Prod","contentURL":"b","versionUrls":["c","d"]}]}}"""));
        var servers = ProjectConfigs.Get<ServerConfig>()!;
        Assert.Equal("b", servers.contentURL);
        Assert.Equal(["c", "d"], servers.versionUrls);
        Assert.Equal("", servers.adminURL);
        Assert.Null(ProjectConfigs.Get<ProjectSettingsConfig>());
    }

    [Fact]
    public void ABuildWithoutServersIsReportedOnce()
    {
        using var host = Start(("servers.asset", """{"type":"ServerConfig","fields":{"Configs":[{"Server":"Test","contentURL":"a"}]}}"""));
        // Opened before the configuration is asked for, so that a report made by Get is caught.
        using var reports = new Reports();
        var servers = ProjectConfigs.Get<ServerConfig>()!;
        Assert.Equal("", servers.contentURL);
        Assert.Empty(servers.versionUrls);
        Assert.Contains("\"Prod\"", Assert.Single(reports.All).data as string);
    }

    [Fact]
    public void OfTwoConfigurationsTheLastByNameHolds()
    {
        // Written in reverse order, so the result can only come from sorting by name: b.asset
        // follows a.asset and wins.
        using var host = Start(
            ("b.asset", """{"type":"ProjectSettingsConfig","fields":{"termsOfUseUrl":"second"}}"""),
            ("a.asset", """{"type":"ProjectSettingsConfig","fields":{"termsOfUseUrl":"first"}}"""));
        Assert.Equal("second", ProjectConfigs.Get<ProjectSettingsConfig>()!.termsOfUseUrl);
    }

    private HeadlessHost Start(params (string Path, string Text)[] files)
    {
        // The writer must be closed before the host starts, because the host reads the finished
        // bundle from the same folder.
        using (var resources = new AssetBundleWriter(Path.Combine(folder, "resources" + AssetBundle.Extension)))
        {
            foreach (var (path, text) in files)
                resources.Add(path, Encoding.UTF8.GetBytes(text));
        }

        return new HeadlessHost(new HostOptions { GameAssemblies = [typeof(ProjectConfig).Assembly], ContentFolder = folder });
    }
}
