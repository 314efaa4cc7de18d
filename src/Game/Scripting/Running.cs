using System.Numerics;
using QuarnGameBase;
using QuarnGameUI;
using Uimodule;

namespace Quarn.Game.Scripting;

/// <summary>Read access to the running game, for scripts and measurements.</summary>
internal static class Running
{
    public static PlayerQuarn Pit => Scenes.FindFirst<PlayerQuarn>() ?? throw new InvalidOperationException("There is no pit.");

    public static PlayerBase Base => Scenes.FindFirst<PlayerBase>() ?? throw new InvalidOperationException("There is no base.");

    /// <summary>The result window is open.</summary>
    public static bool HasEnded => Service<WindowsManager>().CurrentWindow == QuarnGameUiWindows.WinDefeatWindow;

    public static bool IsWon => HasEnded && !Service<QuarnPrototypeToSharedBridge>().IsDefeat;

    public static T Service<T>() where T : class, IContextInstance =>
        Context.root.TryFindServiceDebug(out T? service) ? service : throw new InvalidOperationException($"There is no {typeof(T).Name} yet.");

    /// <summary>The active components of a type.</summary>
    public static List<T> All<T>() where T : class
    {
        var found = new List<T>();
        Scenes.FindAll(found);
        return found;
    }

    /// <summary>A component's position on the floor: the world's x and z.</summary>
    public static Vector2 OnFloor(Component thing) => new(thing.Transform.Position.X, thing.Transform.Position.Z);
}
