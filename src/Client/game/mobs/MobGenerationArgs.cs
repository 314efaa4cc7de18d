using MobGraphics;
using QuarnGameContent;

namespace ObjectsInteractionsModule;

/// <summary>The arguments for creating a mob.</summary>
public sealed class MobGenerationArgs
{
    public MobViewController? MobViewController;
    public required Context Context;
    public bool IsPlayer;
    public int Id;

    /// <summary>The name of an object of the scene that is the mob. No view is loaded then.</summary>
    public string? SceneName;
    public QuarnMobsEntry? Entry;

    /// <summary>Called when the mob's view has loaded. Not called for a mob that is an object of the scene.</summary>
    public Action<BaseInteractorModel>? OnLoaded;
}
