namespace Quarn.Engine;

/// <summary>The queue of objects to be destroyed at the end of a frame.</summary>
internal static class Destruction
{
    private static readonly List<(EngineObject Target, double At)> Waiting = [];

    public static void Schedule(EngineObject target, float delaySeconds)
    {
        if (target is Transform)
            throw new InvalidOperationException($"{target.Description} cannot go alone. Destroy its scene object.");
        if (!(delaySeconds > 0))
        {
            if (target.IsDoomed)
                return;
            target.IsDoomed = true;

            // A row that it stood in closes the gap at once.
            (target as SceneObject)?.Transform.ParentNode?.ChildrenChanged();
            delaySeconds = 0;
        }

        Waiting.Add((target, Time.Elapsed + delaySeconds));
    }

    public static void Run()
    {
        int kept = 0;

        // What an OnDestroy condemns goes in the same frame, so the list grows. What it makes and condemns has to wait:
        // two objects that make each other anew would never end.
        int lastId = EngineObject.LastInstanceId;
        for (int i = 0; i < Waiting.Count; i++)
        {
            (EngineObject target, double at) = Waiting[i];
            if (at > Time.Elapsed || target.InstanceId > lastId)
                Waiting[kept++] = (target, at);
            else
                EngineObject.DestroyNow(target);
        }

        Waiting.RemoveRange(kept, Waiting.Count - kept);
    }

    [ResetsStatics]
    private static void ResetStatics() => Waiting.Clear();
}
