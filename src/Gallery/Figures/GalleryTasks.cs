/*
 * Supplies behaviour tree tasks, of which the walk and the strike act on the gallery figure linked
 * to their scene object. A walk runs until the agent arrives and then moves the figure on, a
 * strike runs until its animation calls back, and a rest adds up frame time.
 */
namespace Quarn.Gallery;

internal abstract class GalleryTask : TreeTask
{
    protected GalleryFigure Figure => field ??= SceneObject.GetComponent<GalleryFigureLink>()!.Figure;
}

/// <summary>Walks to the figure's goal, and gives it the next one.</summary>
internal sealed class GalleryWalkTask : GalleryTask
{
    protected override TreeStatus OnUpdate()
    {
        if (Figure.Agent.OrNone() is not { } agent)
            return TreeStatus.Failure;
        agent.SetDestination(Figure.Goal);
        // The remaining distance is trusted only once the path is no longer pending.
        if (agent.PathPending || agent.RemainingDistance > agent.StoppingDistance)
            return TreeStatus.Running;
        Figure.GoOn();
        return TreeStatus.Success;
    }

    /// <summary>
    /// Drops the path however the walk ended, so the agent does not carry on under the next task.
    /// </summary>
    protected override void OnEnd() => Figure.Agent.OrNone()?.ResetPath();
}

/// <summary>Strikes once, and ends with the blow.</summary>
internal sealed class GalleryStrikeTask : GalleryTask
{
    private bool isOver;

    protected override void OnStart()
    {
        var blow = Figure.Strike();
        // Without a blow no callback would come, and the task would run forever.
        isOver = blow == null;
        blow?.AddCallback(() => isOver = true);
    }

    protected override TreeStatus OnUpdate() => isOver ? TreeStatus.Success : TreeStatus.Running;
}

internal sealed class GalleryRestTask : TreeTask
{
    [Stored] private float seconds = 1;

    private float rested;

    protected override void OnStart() => rested = 0;

    protected override TreeStatus OnUpdate()
    {
        rested += Time.DeltaTime;
        return rested < seconds ? TreeStatus.Running : TreeStatus.Success;
    }
}
