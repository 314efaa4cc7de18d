using System.Numerics;
using ObjectsInteractionsModule;
using QuarnGameContent;

namespace Quarn.Game.Scripting;

/// <summary>
/// Plays one level by a <see cref="Tactic"/>, with a person's limits: it steers through the input queue, decides ten times a second,
/// and acts on what it saw a quarter of a second ago. Only the place of its own pit is known to it at once.
/// </summary>
internal sealed class BattlePlayer(InputQueue input, Tactic tactic)
{
    private const float LongestLevelSeconds = 420;
    private const float GlanceSeconds = 0.05f;
    private const int GlancesPerDecision = 2;
    private const int GlancesOfDelay = 5;

    /// <summary>Inside this distance of its goal the stick is eased off.</summary>
    private const float Braking = 0.7f;

    /// <summary>A moving enemy is aimed at where it will be after this time.</summary>
    private const float LeadSeconds = 0.5f;

    /// <summary>During an attack the player stays within this distance of the base.</summary>
    private const float Leash = 19;

    /// <summary>A player with turrets leaves walkers to them that are farther from the base than this.</summary>
    private const float InnerCircle = 10;

    /// <summary>A thing or an enemy this near to the pit is picked up in passing, whatever the goal is.</summary>
    private const float WithinGrasp = 2.5f;

    /// <summary>A thrower counts as so much nearer than it is: turrets do not reach it.</summary>
    private const float ThrowerBonus = 6;

    /// <summary>For how long after a hit on the base the player looks for the attacker.</summary>
    private const float AlarmSeconds = 3;

    private const float PatrolRadius = 6;

    /// <summary>A plot's radius, and a margin.</summary>
    private const float PlotClearance = 1.6f;

    private readonly Queue<Glance> glances = [];

    /// <summary>The ids of the plots that take money. A plot that opens under the pit takes nothing until the pit has left it once.</summary>
    private readonly HashSet<int> readyPlots = [];

    private Glance seen = null!;
    private Glance seenBefore = null!;
    private Vector2 here;
    private Vector2 home;
    private Rect level;
    private double alarmEnd;

    /// <summary>How far from the base the player goes for a thing.</summary>
    private float Range => seen.IsUnderAttack ? Leash : float.MaxValue;

    /// <summary>Plays from the press on Play until the result window opens.</summary>
    public IEnumerable<Frame> Play()
    {
        (PlayerQuarn pit, PlayerBase playerBase) = (Running.Pit, Running.Base);
        home = Running.OnFloor(playerBase);
        QuarnLevelsEntry row = Running.Service<QuarnLevelsProvider>().CurrentLevel;
        level = new Rect(row.SizeXMin, row.SizeYMin, row.SizeXMax - row.SizeXMin, row.SizeYMax - row.SizeYMin);
        double start = Time.UnscaledElapsed;
        int taken = 0;
        foreach (Frame frame in ScriptedPlayer.WaitUntil(() => Running.HasEnded, "the level's end", LongestLevelSeconds))
        {
            while (tactic != Tactic.Idle && Time.UnscaledElapsed >= start + taken * GlanceSeconds)
            {
                Remember(Glance.Take(pit, playerBase));
                if (taken++ % GlancesPerDecision == 0)
                    Steer(Running.OnFloor(pit));
            }

            yield return frame;
        }
    }

    private static Vector2 Direction(Vector2 way) => way == Vector2.Zero ? Vector2.UnitY : Vector2.Normalize(way);

    private void Remember(Glance glance)
    {
        seenBefore = glances.Count > GlancesOfDelay ? glances.Dequeue() : glance;
        glances.Enqueue(glance);
        seen = glances.Peek();
        if (seen.BaseDurability < seenBefore.BaseDurability)
            alarmEnd = seen.Moment + AlarmSeconds;
        readyPlots.UnionWith(seen.Plots.Where(plot => !plot.IsUnderPit).Select(plot => plot.Id));
    }

    private void Steer(Vector2 pitPlace)
    {
        here = pitPlace;
        Vector2 way = Goal() - here;
        Vector2 stick = way / MathF.Max(way.Length(), Braking);
        input.Stick(tactic == Tactic.Hunter ? AroundPlots(stick) : stick);
    }

    private Vector2 Goal() => tactic switch
    {
        Tactic.Builder => Payment() ?? Gathering(float.MaxValue) ?? here,
        Tactic.Hunter => Prey() ?? Alarm() ?? Gathering(Range) ?? Patrol(),
        Tactic.Allrounder => Prey() ?? Alarm() ?? Payment() ?? Gathering(Range) ?? Patrol(),
        _ => home,
    };

    private float DistanceTo(Vector2 place) => Vector2.Distance(here, place);

    private float FromBase(Vector2 place) => Vector2.Distance(home, place);

    private Vector2? Prey()
    {
        Glance.Enemy? prey = seen.Enemies.Where(IsPrey).MinBy(enemy => DistanceTo(enemy.Place) + FromBase(enemy.Place) / 2 - (enemy.Throws ? ThrowerBonus : 0));
        if (prey == null)
            return null;
        Vector2 before = Array.Find(seenBefore.Enemies, enemy => enemy.Id == prey.Id)?.Place ?? prey.Place;
        float seconds = (float)(seen.Moment - seenBefore.Moment);
        return seconds > 0 ? prey.Place + (prey.Place - before) / seconds * LeadSeconds : prey.Place;
    }

    private bool IsPrey(Glance.Enemy enemy)
    {
        bool isLeftToTurrets = tactic == Tactic.Allrounder && !enemy.Throws && DistanceTo(enemy.Place) > WithinGrasp;
        return enemy.Level <= seen.PitLevel && FromBase(enemy.Place) < (isLeftToTurrets ? InnerCircle : Leash) && !IsOutOfBounds(enemy.Place);
    }

    /// <summary>The pit cannot get under this place, or the hunter not without paying.</summary>
    private bool IsOutOfBounds(Vector2 place) => !level.Contains(place)
        || (tactic == Tactic.Hunter && Array.Exists(seen.Plots, plot => plot.Cargo > 0 && Vector2.Distance(plot.Place, place) < PlotClearance + seen.Reach / 2));

    private Vector2? Alarm() => seen.Moment < alarmEnd ? Patrol() : null;

    /// <summary>Round and round the base, which brings all its sides into the picture.</summary>
    private Vector2 Patrol() => home + Vector2.Transform(Direction(here - home), Matrix3x2.CreateRotation(0.5f)) * PatrolRadius;

    /// <summary>The nearest plot that the cargo pays in full.</summary>
    private Vector2? Payment()
    {
        if (seen.Plots.Where(plot => plot.Cargo >= plot.Due).MinBy(plot => DistanceTo(plot.Place)) is not { } next)
            return null;
        if (!readyPlots.Contains(next.Id))
            return here + Direction(here - next.Place);
        if (next.IsUnderPit)
            return here;
        return seen.Things.Any(thing => DistanceTo(thing.Place) < WithinGrasp) ? Gathering(float.MaxValue) : next.Place;
    }

    /// <summary>The nearest thing. Those that no open plot lacks count as twice as far, unless they are within grasp.</summary>
    private Vector2? Gathering(float range)
    {
        return seen.Things.Where(thing => FromBase(thing.Place) < range && !IsOutOfBounds(thing.Place)).OrderBy(Cost).Select(thing => (Vector2?)thing.Place).FirstOrDefault();

        float Cost(Glance.Thing thing)
        {
            float distance = DistanceTo(thing.Place);
            bool isWanted = tactic == Tactic.Hunter || Array.Exists(seen.Plots, plot => plot.Money == thing.Money && plot.Cargo < plot.Due);
            return isWanted || distance < WithinGrasp ? distance : 2 * distance;
        }
    }

    /// <summary>Turns a course that leads into a plot's reach along its border.</summary>
    private Vector2 AroundPlots(Vector2 stick)
    {
        if (seen.Plots.Where(plot => plot.Cargo > 0).MinBy(plot => DistanceTo(plot.Place)) is not { } nearest)
            return stick;
        Vector2 away = Direction(here - nearest.Place);
        float depth = seen.Reach + PlotClearance - DistanceTo(nearest.Place), inwards = -Vector2.Dot(stick, away);
        return depth > 0 && inwards > 0 ? Direction(Direction(stick + away * inwards) + away * depth) : stick;
    }
}
