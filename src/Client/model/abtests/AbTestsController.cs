using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using AbTestsContentModule;
using SharedModel;

namespace AbTestsSharedModule;

/// <summary>Assigns the player to an A/B test at random, once and for good, and adds the test's id to every report.</summary>
public static class AbTestsController
{
    public static void Init(Context context)
    {
        var player = context.GetSharedObject<ISharedModelManager>().GetNode<AbTestSharedModel>();
        if (!player.Initialized)
        {
            TryGetActiveAbTest(context.content!, out var drawn);
            context.GetSharedObject<ISharedCommandsManager>().Add(new InitAbTestCommand(drawn?.Id ?? AbTest.None));
        }

        if (player.AbTestId != AbTest.None)
            LogReporterModel.Set("abtest", player.AbTestId.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Finds the first running test whose random roll the player wins. Each test has its own roll.</summary>
    public static bool TryGetActiveAbTest(Content content, [NotNullWhen(true)] out AbTestEntry? abTest)
    {
        abTest = content.GetSorted<AbTestEntry>().Find(entry => IsActiveByTime(entry) && DropByChance(entry));
        return abTest is not null;
    }

    /// <summary>Checks the test's dates against the device's clock: a shift of the game's time must not start a test.</summary>
    public static bool IsActiveByTime(AbTestEntry entry)
    {
        var now = TimeUtils.DateTimeToUnixTimestamp(Time.UtcNow);
        return entry.StartTime <= now && now <= entry.EndTime;
    }

    public static bool DropByChance(AbTestEntry entry) =>
        AbTestsDeveloperSettings.forceAbTest ?? RandomSource.Global.Value() <= entry.Chance / 100f;
}

/// <summary>Constants for the ids of A/B tests.</summary>
public static class AbTest
{
    public const int None = 0;
    public const int TotalCount = 5;
}
