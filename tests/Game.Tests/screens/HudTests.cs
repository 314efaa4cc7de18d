/*
 * Checks the heads-up display against the state of a running game: cargo, base bar, clocks, task,
 * message and layout. Each test opens its own playthrough, changes the game through its services
 * or by clicks, and lets frames pass so that the widgets catch up. It then reads texts, plates and
 * rectangles by their path in the scene. Expected values come mostly from the quest, the localised
 * texts or the window size, so a change to those moves both sides of the comparison.
 */
using Quarn.Game.Tests.Level;
using QuarnGameBase;
using UIModule;

namespace Quarn.Game.Tests.Screens;

public sealed class HudTests
{
    /// <summary>
    /// Ends with a slash, as the tests append the rest of a path directly.
    /// </summary>
    private const string Cargo = "Cargo/Sheet/Paper/";

    [Fact]
    public void CargoAndBaseFollowTheGameAlsoAfterTheyWereHidden()
    {
        using var game = Playthrough.In(1);
        var money = game.Service<QuarnMoneyManager>();
        money.AddMoney(Playthrough.Moss, 12, 0, 0, "");
        game.Click("Settings");
        game.Wait(0.5f);
        // The damage falls while the settings are open, so the bar has to catch up once they
        // close. A quarter of the durability is left.
        game.Base.SetDamage(game.Base.MaxDurability * 3 / 4);
        game.Click("Close");
        money.AddMoney(Playthrough.Ember, 18, 0, 0, "");
        game.Wait(1);

        Assert.Equal(["12", "18"], Seen.Children(Cargo + "Counters").Select(counter => counter.Find("Amount")!.SceneObject.GetComponent<Label>()!.Text));
        Assert.Equal(Localisation.Get("quarn_cargo").Replace("%amount%", "30/60"), Seen.Text(Cargo + "Middle/Load"));
        // Five plates stand for 30 of 60, six things each: 12 moss give two and 18 ember three.
        // The last character of the sprite's name tells the two kinds apart.
        Assert.Equal("11222", string.Concat(Risen(Cargo + "Middle/Plates").Select(plate => plate.Sprite!.Name[^1])));
        Assert.Equal(3, Risen("BaseBar/Sheet/Paper/Plates").Count());
        Assert.Empty(GameRun.Errors());

        // Full height is compared exactly, so a plate that is still rising does not count; the
        // second of waiting before is needed for that.
        static IEnumerable<Image> Risen(string bar) => Seen.Part<PlateBar>(bar).plates.Where(plate => plate.Transform.LocalScale.Y == 1);
    }

    [Theory]
    [InlineData(58, false)]
    [InlineData(60, true)]
    public void OnlyAFullCargoChangesItsColoursAndJoltsAtOneMoreThing(int load, bool isFull)
    {
        using var game = Playthrough.In(1);
        game.Wait(0.5f);
        var cargo = Seen.Part<QuarnGameUI.BuildingProgressBarHierarchy>("Cargo");
        game.Give(Playthrough.Moss, load);
        var thing = game.Objects().AllResources[0];
        thing.TryGather();
        // The thing has to finish its release before the cargo reacts, and one more frame lets the
        // display show it.
        game.WaitUntil(() => !thing.IsReleasing);
        game.Host.Step();
        Assert.Equal((isFull, isFull, isFull), Looks());

        // Spending a single moss takes a full cargo below its limit, so colour and plates must
        // change back; the wait also lets the jolt die down.
        game.Service<QuarnMoneyManager>().SpendMoney(Playthrough.Moss, 1, 0, 0, "");
        game.Wait(0.5f);
        Assert.Equal((false, false, false), Looks());

        (bool, bool, bool) Looks() => (
            cargo.SliderLabel.Color == cargo.FullColor, cargo.Plates.plates.Any(plate => plate.Sprite == cargo.FullPlate), cargo.Jolt.target.LocalScale.X > 1);
    }

    [Fact]
    public void EachPhaseHasItsClockFromItsFirstFrameAndTheTaskMakesRoom()
    {
        using var game = Playthrough.AtStartOf(1);
        var quests = game.Service<QuestManager>();
        game.Click("Play");
        // A single frame, because the clock must be right from the start and not only after its
        // first tick.
        game.Host.Step();
        AssertShows("BuildingClock", quests.CurrentQuest!.CompleteValue - quests.CurrentQuest.ProgressValue);

        game.SkipToAttack();
        // The attack has only just begun, so the clock shows the whole duration with no progress
        // taken off.
        AssertShows("AttackClock", quests.CurrentQuest.CompleteValue);
        game.Wait(2.5f);
        AssertShows("AttackClock", quests.CurrentQuest.CompleteValue - quests.CurrentQuest.ProgressValue);
        Assert.Null(Scenes.Find("BuildingClock"));
        Assert.Equal(quests.CurrentQuest.GetProgressDescription(), Seen.Text("Description"));
        // The task's right edge must lie left of the clock's left edge.
        Assert.True(Seen.Part<RectTransform>("Task/Sheet").PixelRect.Right < Seen.Part<RectTransform>("AttackClock").PixelRect.X);

        // Minutes and seconds with two digits each: 65 seconds read 01:05.
        static void AssertShows(string clock, int seconds) => Assert.Equal($"{TimeSpan.FromSeconds(seconds):mm\\:ss}", Seen.Text(clock + "/Sheet/Paper/Time"));
    }

    [Fact]
    public void NothingOverlapsOrLeavesAWindowThatIsResized()
    {
        using var game = Playthrough.In();

        // The narrowest window with the task in its top row leaves the least room there.
        var narrowest = Enumerable.Range(90, 70).Select(tens => 10 * tens).First(width =>
        {
            // Tries widths from 900 to 1590 in steps of 10 and stops at the first that lifts the
            // task into the upper half; First throws if none does.
            game.Host.Input.Resize(width, 900);
            game.Host.Step();
            return IsTaskAbove(height: 900);
        });
        // The two widths around the limit test both layouts where they are tightest; the last two
        // are upright windows, narrower than any width tried above.
        foreach (var (width, height) in new[] { (1600, 900), (narrowest - 10, 900), (narrowest, 900), (400, 1000), (720, 1280) })
        {
            game.Host.Input.Resize(width, height);
            game.Wait(0.3f);
            // The full list of names comes first, as a missing widget could not overlap anything
            // and would go unnoticed.
            Assert.Equal("BaseBar Cargo Coins Message SettingsWidget Task", Seen.Widgets);
            // In the overlap check below each area also meets itself, so exactly one match means
            // that it touches no other by more than two pixels.
            var areas = Seen.Hud().Select(widget => widget.PixelRect).ToList();
            Assert.All(areas, area => Assert.True(area is { X: > 0, Y: > 0, Height: > 0 } && area.Right < width && area.Top < height, $"{area} in {width} x {height}"));

            // Thick frames may touch.
            Assert.All(areas, area => Assert.Single(areas, other => area.Right > other.X + 2 && other.Right > area.X + 2 && area.Top > other.Y + 2 && other.Top > area.Y + 2));
            Assert.Equal(width >= narrowest, IsTaskAbove(height));
        }

        // Y is the lower edge, so the whole widget has to be in the upper half.
        static bool IsTaskAbove(int height) => Seen.Part<RectTransform>("Task").PixelRect.Y > height / 2;
    }

    [Fact]
    public void TheTutorialsMessageEndsWithItsLevel()
    {
        using var game = Playthrough.In();
        // Shows that the message was there at all, or its absence at the end would prove nothing.
        Assert.Equal(Localisation.Get("tutorial_first_step"), Seen.Text("Message/Sheet/Paper/Text"));
        game.LoseBase();
        game.GoOn();
        game.JumpTo(1);
        game.Click("Play");
        game.Wait(0.5f);
        Assert.Null(Scenes.Find("Message/Sheet"));
    }

    [Fact]
    public void ASettledHudAllocatesNothing()
    {
        using var game = Playthrough.In(1); // the first level with a clock
        // Five seconds let the opening animations and first texts pass, so that only the steady
        // running of 90 frames is measured.
        game.Wait(5);
        Assert.Equal(0, Garbage.Of(() => game.Host.Step(90)));
    }
}
