using System.Diagnostics.CodeAnalysis;
using ObrelEngine.Infrastructure.FileSystem;

namespace ScaleTablesModule;

/// <summary>Whether a level has a next one: no table, can be upgraded, or at the maximum.</summary>
public enum LevelState
{
    None = 0,
    Upgrade = 1,
    Max = 2,
}

/// <summary>Reads each scale table from the cache when it is first asked for. <see cref="ScaleTablesLoadTask"/> has put it there.</summary>
public sealed class ScaleTablesManager : SharedObjectWithDisposeFlagCheck
{
    private readonly Dictionary<int, ScaleTableModel> models_ = [];
    private FilesManagerModel filesManagerModel_ = null!;

    public static LevelState HasNextLevel(ScaleTableEntry? table, int level) =>
        table is null ? LevelState.None : level >= table.MaxLevel ? LevelState.Max : LevelState.Upgrade;

    /// <summary>Gets a scale table, reading it on first use. Returns false only for a link that does not resolve.</summary>
    public bool TryGetModel(CachedContentLink<ScaleTableEntry> link, [NotNullWhen(true)] out ScaleTableModel? model)
    {
        model = null;
        if (link.Entry is not { } table)
            return false;
        if (models_.TryGetValue(table.Id, out model))
            return true;

        var path = filesManagerModel_.GetCachedPath(table.GetFullFilePath());
        model = models_[table.Id] = new ScaleTableModel(context.content!, table, path);

        // The load task fetches only what the cache lacks.
        if (model.IsDamaged)
            filesManagerModel_.DeleteCached(path);
        return true;
    }

    protected override void Initialize() => filesManagerModel_ = GetSharedObject<FilesManagerModel>();
}
