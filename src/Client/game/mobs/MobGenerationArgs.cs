using MobGraphics;
using QuarnGameContent;

namespace ObjectsInteractionsModule;

/// <summary>What a mob is made of.</summary>
public sealed class MobGenerationArgs
{
    public MobViewController? MobViewController;
    public required Context Context;
    public bool IsPlayer;
    public int Id;

    /// <summary>The name of an object of the scene that is the mob. No view is loaded then.</summary>
    public string? SceneName;
    public QuarnMobsEntry? Entry;

    /// <summary>Only for a mob whose view is loaded.</summary>
    public Action<BaseInteractorModel>? OnLoaded;
}
