using System.Numerics;

namespace ObrelEngine.Infrastructure;

/// <summary>Click detection for pointers: the click area is a circle around the position of the press.</summary>
public sealed class InputClickUtility : ClickUtility<InputInstance>
{
    protected override bool InsideThreshold =>
        Vector2.Distance(instance.StartPressPosition, instance.CurrentPosition) < model.clickDistanceTreshold;
}
