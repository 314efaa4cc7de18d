using System.Collections;

namespace ObrelEngine.Infrastructure;

/// <summary>The component on which the routines of a <see cref="RoutineRunner"/> run.</summary>
public sealed class RoutineRunnerComponent : Component
{
    public Routine Run(IEnumerator routine) => StartRoutine(routine);

    public void Stop(Routine? routine) => StopRoutine(routine);
}
