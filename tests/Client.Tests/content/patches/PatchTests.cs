/*
 * Checks how a JSON patch changes loaded tables, texts and scene objects. Each test loads small
 * tables through the constructor and hands a patch to PatchUtilsTreeFormat through Apply, or lets
 * LoadPatchTask download one. It then reads the rows or objects back and counts the reports.
 * Entries that cannot be used are mostly reported and skipped, but a missing child in a scene ends
 * the whole patch.
 */
using System.Numerics;
using ObrelEngine;
using Quarn.Client.Tests.Files;
using Quarn.Testing;
using QuarnGameContent;
using Vantel.Amf;

namespace Quarn.Client.Tests.Content.Patches;

public sealed class PatchTests : IDisposable
{
    private readonly FileGame game = new();
    private readonly global::Content content;

    /// <summary>
    /// The quest row starts with level 1 and complete_value 7, so a test that still finds these
    /// values knows that the patch left them alone.
    /// </summary>
    public PatchTests() => content = game.playground.permanent.LoadTables("""
        {
          "quarn_levels": [{"id": 1}, {"id": 2}, {"id": 3}],
          "quarn_quest_settings": [{"id": 1, "level": 1, "complete_value": 7}],
          "shop_items": [{"id": 1}],
          "slots": [{"id": 1}]
        }
        """);

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Numbers round halves to the even neighbour, so 2.5 gives 2 and 3.5 gives 4, while a link
    /// cuts the fraction off and 3.5 gives 3. Text that is a number is converted, and empty text
    /// clears a link to 0. Text without a number, a number too big for the column or a list is
    /// reported and leaves 7. An object of languages is ignored without a report.
    /// </summary>
    [Theory]
    [InlineData("complete_value", "2.5", 2, 1, 0)]
    [InlineData("complete_value", "3.5", 4, 1, 0)]
    [InlineData("complete_value", "true", 1, 1, 0)]
    [InlineData("complete_value", "\"12\"", 12, 1, 0)]
    [InlineData("complete_value", "\"many\"", 7, 1, 1)]
    [InlineData("complete_value", "1e30", 7, 1, 1)]
    [InlineData("complete_value", "[1]", 7, 1, 1)]
    [InlineData("complete_value", "{\"en\": \"ignored\"}", 7, 1, 0)]
    [InlineData("level", "3.5", 7, 3, 0)]
    [InlineData("level", "\"2\"", 7, 2, 0)]
    [InlineData("level", "\"\"", 7, 0, 0)]
    public void AValueBecomesWhatItsColumnHolds(string column, string value, int number, int link, int reports)
    {
        // The value is inserted as raw JSON, which is why the text cases carry their own quotes.
        Apply($$"""{"quarn_quest_settings": {"1": {"{{column}}": {{value}} } } }""");
        var row = content.Get<QuarnQuestSettingsEntry>(1)!;
        Assert.Equal((number, link, reports), (row.CompleteValue, row.Level.Id, game.reports.All.Count));
    }

    [Fact]
    public void WrongTablesAndRowsAreReportedAndAddedRowsComeLast()
    {
        Apply("""
            {
              "format": 2,
              "nothing": {"1": {}},
              "quarn_levels": {"2": "null", "x": {}, "9": {"id": 9}, "8": null},
              "shop_items": {"1": {"prefab_name": "wide"}}
            }
            """);

        // The text "null" removes row 2, whereas a real null under the new id 8 adds a row without
        // values. New rows follow the old ones in patch order, so 9 comes before 8.
        Assert.Equal([1, 3, 9, 8], content.GetMap<QuarnLevelsEntry>().Keys);
        // A row that was added without values must still have a list of links, empty rather than
        // null.
        Assert.Empty(content.Get<QuarnLevelsEntry>(8)!.QuarnQuestSettings);
        Assert.Equal("wide", content.Get<Shop.ShopItemsEntry>(1)!.TemplateName);
        // The other entries all took effect, which leaves format, nothing and x for the three
        // reports.
        Assert.Equal(3, game.reports.All.Count);
    }

    [Fact]
    public void TextsOfThePatchLanguageReachTheirRows()
    {
        var slots = new AmfArray();
        // The locale map knows the column title but not motto, so the text for motto has nowhere
        // to go and makes the one report.
        slots.AssociativeElements["title"] = new AmfArray();
        ContentMap.localeMap = new Dictionary<string, object?> { ["slots"] = slots };
        // Selects which language of the patch is used, here en although ru stands first.
        PatchUtilsBase.lang = "en";
        Apply("""{"slots": {"1": {"title": {"ru": "Шапка", "en": "Hat"}, "motto": {"en": "has no place"}}}}""");

        Assert.Equal("Hat", content.Get<Inventory.SlotsEntry>(1)!.Title);
        Assert.Single(game.reports.All);
    }

    [Fact]
    public void AScenePatchFindsChildrenComponentsAndMembers()
    {
        var root = new SceneObject("Root");
        var first = new SceneObject("First", root.Transform);
        var second = new SceneObject("Second", root.Transform);
        var camera = root.AddComponent<Camera>();
        // "#1" is a child index counted from zero, so it means Second. Other keys name a child, a
        // component or a member, and "null" removes a child or a component. Elsewhere is not the
        // active scene, and neither Nobody nor Unknown may stop the rest.
        Apply($$"""
            {"scenes": {
              "Elsewhere": {"Root": "null"},
              "{{Scenes.Active.Name}}": {
                "Nobody": "null",
                "Root": {"Unknown": 1, "#1": {"Transform": {"LocalPosition": "1;2;3"}, "Layer": 5}, "First": "null", "Camera": "null"} } } }
            """);
        // Removed objects are gone for certain only after a frame, so one is stepped before the
        // checks.
        game.playground.host.Step();

        Assert.Equal((new Vector3(1, 2, 3), 5), (second.Transform.LocalPosition, second.Layer));
        Assert.Equal((true, false, false), (root.Exists(), first.Exists(), camera.Exists()));
    }

    [Fact]
    public void AChildThatIsNotThereEndsThePatch()
    {
        _ = new SceneObject("Root");
        // Root has no children, so "#0" throws. The scenes stand first in the patch, so the
        // removal of level 1 after them must not happen.
        Assert.ThrowsAny<Exception>(() => Apply($$"""{"scenes": {"{{Scenes.Active.Name}}": {"Root": {"#0": "null"} } }, "quarn_levels": {"1": "null"} }"""));
        Assert.NotNull(content.Get<QuarnLevelsEntry>(1));
    }

    /// <summary>
    /// The three cases are a good patch, one that is cut off in the middle and one the server does
    /// not have. The task must complete in each, since a game that waits for it would otherwise
    /// hang.
    /// </summary>
    [Theory]
    [InlineData(200, """{"quarn_levels": {"1": "null"}}""", true)]
    [InlineData(200, """{"quarn_levels": {"1": "nu""", false)]
    [InlineData(404, "", false)]
    public void ADownloadEndsWhateverComes(int status, string patch, bool applies)
    {
        using var server = new LoopbackServer(_ => new ServerAnswer(status, patch));
        DeployPatchStorage.Url = server.Address + "/patch.json";
        var task = new LoadPatchTask();
        task.Init(game.playground.permanent);
        task.Start();

        Assert.True(game.StepUntil(() => task.IsCompleted));
        // The patch removes level 1, so a missing row means that it was applied.
        Assert.Equal(applies, content.Get<QuarnLevelsEntry>(1) is null);
        // Only a patch that could be applied may stay in the cache.
        Assert.Equal(applies, File.Exists(game.model.GetCachedPath(DeployPatchStorage.Url)));
        Assert.Equal(applies ? 0 : 1, game.reports.All.Count);
    }

    private void Apply(string patch) => new PatchUtilsTreeFormat(game.playground.permanent).ApplyPatch(patch);
}
