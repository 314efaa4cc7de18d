/*
 * Checks where developer switches get their values: from .cfg files in the persistent folder, from
 * Preferences while EDITOR is on, and from neither in a release. The switches and the
 * CompileConstants flags are static, so the constructor and Dispose set them up and back around
 * each case. The later tests cover the helper that writes such files and JsonPrefs, which keeps
 * its keys and values as JSON in the same folder.
 */
using System.Globalization;
using ConditionsModule;
using ObrelEngine.Utils;
using Quarn.Client.Tests.Core;
using SharedModel;

namespace Quarn.Client.Tests.Utils;

public sealed class DeveloperSettingsTests : IDisposable
{
    private readonly Playground playground = new();
    /// <summary>
    /// Field initialisers run before the constructor body, so this holds the value from before
    /// RELEASE is switched off.
    /// </summary>
    private readonly bool isRelease = CompileConstants.RELEASE;

    public DeveloperSettingsTests() => CompileConstants.RELEASE = false;

    public void Dispose()
    {
        CompileConstants.EDITOR = false;
        CompileConstants.RELEASE = isRelease;
        // The switches would otherwise stay on for whatever test runs next in this process.
        Settings().Disable();
        playground.Dispose();
    }

    [Fact]
    public void AFileSwitchesOnWhatItNamesAndAReleaseReadsNone()
    {
        // Set beforehand to show that Init also switches off what the file does not name. The
        // entry "DisabledLogicFx" does not count, as its capital D makes it a different name.
        FxDeveloperSettings.disabledLogicFx = true;
        AtomicFile.WriteText(PathOf("FxDeveloperSettings.cfg"), "disabledCollisions;;DisabledLogicFx");
        // Blanks and the line end around an entry are trimmed, and the empty entry in the file
        // above is skipped.
        AtomicFile.WriteText(PathOf("ContentPacksLoaderDeveloperSettings.cfg"), "log; enabled\r\n");
        Assert.Equal(
            ["DeveloperSettings Init Report:", "ContentPacksLoaderDeveloperSettings.log=true!", "ContentPacksLoaderDeveloperSettings.enabled=true!", "FxDeveloperSettings.disabledCollisions=true!", ""],
            Settings().Init().Split(Environment.NewLine));
        Assert.True(FxDeveloperSettings.disabledCollisions);
        Assert.False(FxDeveloperSettings.disabledLogicFx);
        Assert.True(ContentPacksLoaderDeveloperSettings.enabled);
        Assert.Null(AbTestsSharedModule.AbTestsDeveloperSettings.forceAbTest);

        // A release ignores the files that are still there and also takes back the values set by
        // the first Init.
        CompileConstants.RELEASE = true;
        Settings().Init();
        Assert.False(FxDeveloperSettings.disabledCollisions);
        Assert.Null(ContentPacksLoaderDeveloperSettings.enabled);
    }

    [Fact]
    public void WhileAuthoringThePreferencesDecide()
    {
        var before = CultureInfo.CurrentCulture;
        // Turkish has its own casing rules for i and I, and the lower-case preference keys must
        // come out the same under them.
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("tr-TR");
        CompileConstants.EDITOR = true;
        Preferences.SetInt("DSValsharedlogiclogdiffs", 1);
        // A stored 1 means true and 2 means false. The key is built from the class name without
        // its DeveloperSettings ending and the field name, all in lower case.
        Preferences.SetInt("DSValconditionslogconditions", 2);
        var report = Settings().Init();
        CultureInfo.CurrentCulture = before;

        Assert.True(SharedLogicDeveloperSettings.logDiffs);
        Assert.False(ConditionsDeveloperSettings.LogConditions);
        Assert.Contains("logDiffs=True", report);
        Assert.Contains("LogConditions=False", report);
    }

    [Fact]
    public void SavedNamesAreCompleteEntries()
    {
        const string file = "X.cfg";
        DeveloperSettingsUtils.SavePersistentSetting(file, "logDiffs", true);
        // "log" is also the start of "logDiffs", so a plain text search would take it as already
        // saved, and would damage the longer name when removing it. Saving it twice must leave one
        // entry.
        DeveloperSettingsUtils.SavePersistentSetting(file, "log", true);
        DeveloperSettingsUtils.SavePersistentSetting(file, "log", true);
        Assert.Equal("logDiffs;log", File.ReadAllText(PathOf(file)));
        DeveloperSettingsUtils.SavePersistentSetting(file, "log", false);
        Assert.Equal("logDiffs", File.ReadAllText(PathOf(file)));
    }

    [Fact]
    public void DeveloperPreferencesSurviveTheRunAndADamagedFile()
    {
        var prefs = new JsonPrefs();
        prefs.Load(null);
        prefs.SetFloat("x", 0.5f);
        prefs.SetBool("a", true);
        prefs.SetString("gone", "text");
        // Setting null removes the key, so "gone" is missing from the file below.
        prefs.SetString("gone", null);
        var path = PathOf(JsonPrefs.GetFileName());
        Assert.Equal("""{"keys":["x","a"],"values":["0.5","True"]}""", File.ReadAllText(path));

        var next = new JsonPrefs();
        next.Load(Application.PersistentDataPath);
        Assert.Equal((0.5f, true, 0), (next.GetFloat("x"), next.GetBool("a"), next.GetInt("missing")));

        // Keys and values pair up by position: the null key is dropped together with its "2", "x"
        // gets "1", and "a" has no value left and is dropped too.
        JsonPrefs.WriteAllTextWithPermissions(path, """{"keys":[null,"x","a"],"values":["2","1"]}""");
        next.Load(Application.PersistentDataPath);
        Assert.Equal((1, false), (next.GetInt("x"), next.HasKey("a")));

        // JSON that breaks off half way does not throw. The file is put aside as .broken, the
        // preferences start empty, and the next Set writes a new file.
        AtomicFile.WriteText(path, "{\"keys\":[\"x\"");
        next.Load(Application.PersistentDataPath);
        Assert.False(next.HasKey("x"));
        Assert.True(File.Exists(path + ".broken"));
        next.SetInt("x", 2);
        Assert.True(File.Exists(path));
    }

    private static string PathOf(string file) => Path.Combine(Application.PersistentDataPath, file);

    /// <summary>
    /// A new object each time is enough, since the values it assigns live in static fields.
    /// </summary>
    private static DeveloperSettingsAssign Settings() => new(new CachedAssemblyScanner());
}
