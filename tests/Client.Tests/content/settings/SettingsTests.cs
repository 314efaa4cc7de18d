/*
 * Covers the way from a raw settings row to a value in use: the untyped readers, the typed
 * settings entry, the list parser, and a player option that is applied, announced and stored.
 * Content comes from small JSON tables loaded into the permanent context of a Playground. Reader
 * and Volume are minimal subclasses that open the base classes to the tests, and Reports gathers
 * the errors that the parser raises instead of throwing.
 */
using ContentSettingsModule;
using GameSettingsCommon;
using Quarn.Client.Tests.Core;
using SaveSystem;

namespace Quarn.Client.Tests.Content.Settings;

public sealed class SettingsTests : IDisposable
{
    private readonly Playground game = new();
    private readonly Reports reports = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("12", 12, 12f)]
    [InlineData("1.5", 7, 1.5f)]
    [InlineData("1,5", 7, 15f)]
    [InlineData("12abc", 7, 7f)]
    [InlineData("", 7, 7f)]
    public void ReadersFallBackToTheirDefaults(string value, int asInt, float asFloat)
    {
        // Two rows share the id, and the later one wins, so "earlier" must not come back. "1.5" is
        // no int and gives the default 7, while "1,5" reads as the float 15 because the comma
        // counts as a group separator.
        game.permanent.LoadTables($$"""{"settings": [{"id": "Key", "ref_id": 1, "value": "earlier"}, {"id": "Key", "ref_id": 2, "value": "{{value}}"}]}""");
        Assert.Equal((asInt, asFloat, value), Reader.Read("Key"));
    }

    [Fact]
    public void ADevelopersChangeReachesTheTypedSettings()
    {
        var content = game.permanent.LoadTables("""{"settings": [{"id": "AutoSaveInterval", "ref_id": 1, "value": "30"}]}""");
        Assert.True(content.TryGetSettings<SaveSystemSettingsEntry>(out var settings));
        Assert.Equal(30, settings.AutoSaveInterval);
        var seen = 0;
        // The value is read inside the handler, which shows that the typed settings are already
        // updated when the event is raised. In a release build the change does nothing and seen
        // stays 0.
        game.permanent.events.Subscribe<SettingsDebugChanged>(() => seen = settings.AutoSaveInterval);

        ContentSettingsItemDebug.Change("AutoSaveInterval", "2");
        Assert.Equal(CompileConstants.RELEASE ? 0 : 2, seen);
    }

    /// <summary>
    /// Parts beyond the outputs are ignored, so the x in "1;2.5;x" does no harm. In "1;x" the good
    /// first part is dropped too: both outputs take their defaults, with one report for the whole
    /// call.
    /// </summary>
    [Theory]
    [InlineData("1;2.5;x", 1, 2.5f, 0)]
    [InlineData("1;x", 8, 9, 1)]
    [InlineData("1", 8, 9, 1)]
    [InlineData(null, 8, 9, 1)]
    public void AListFillsAllItsOutputsOrNone(string? text, float first, float second, int reported)
    {
        ContentSettingsParser.Read(text, out float a, 8, out float b, 9);
        Assert.Equal((first, second, reported), (a, b, reports.All.Count));
    }

    [Fact]
    public void ASequenceKeepsTheNumbersAroundAWrongPart()
    {
        Assert.True(ContentSettingsParser.TryParseIntArray("4;x;6", out var numbers));
        Assert.Equal([4, 6], numbers);
        Assert.False(ContentSettingsParser.TryParseFloatArray("x;y", out _));
        // This report belongs to "4;x;6", where x has index 1. In "x;y" it has index 0, so a
        // sequence without a single number returns false and reports nothing.
        Assert.EndsWith("[x] with index of [1]", Assert.Single(reports.All).title);
    }

    [Fact]
    public void AnOptionIsAppliedAnnouncedAndStoredWhenItChanges()
    {
        game.permanent.LoadTables("""{"game_settings": [{"id": 1, "tech_title": "volume"}]}""");
        var loading = LocalData.Initialize();
        game.host.StepUntil(() => loading.IsCompleted, 10);
        var volume = new Volume();
        volume.Init(game.permanent);
        Assert.False(LocalData.HasValue<float>("gs_volume"));

        var announced = new List<float>();
        volume.ChangedEvent += announced.Add;
        // A subscriber that throws must not keep the value from being stored, which the second
        // Volume below proves.
        volume.ChangedEvent += _ => throw new InvalidOperationException("a broken control");
        volume.Value = 0.5f;
        volume.Value = 0.5f;
        // Init applied the default 1 without storing it. The second assignment of 0.5 changes
        // nothing, so it is neither applied nor announced again.
        Assert.Equal([1, 0.5f], volume.Applied);
        Assert.Equal([0.5f], announced);

        var next = new Volume();
        next.Init(game.permanent);
        Assert.Equal([0.5f], next.Applied);
    }

    private sealed class Reader : SettingsItem
    {
        public static (int, float, string?) Read(string key) => (TryGetInt(key, 7), TryGetFloat(key, 7), TryGetString(key, "default"));
    }

    private sealed class Volume : GameSettingBase<float>
    {
        public List<float> Applied { get; } = [];

        public override string Id => "volume";

        public override float DefaultValue => 1;

        /// <summary>
        /// Reads the last applied value, so Init has to run first: on an empty list the index
        /// throws.
        /// </summary>
        protected override float GetValue() => Applied[^1];

        protected override void Apply(float value) => Applied.Add(value);
    }
}
