namespace ExceptionsModule;

/// <summary>A row of the table "exceptions" as it can be kept for runs without a deploy.</summary>
public sealed class CachedExceptionsEntry
{
    public string? description;
    public string? title;
    public string? message;
    public int id;
    public int pass;
    public int view_mode;
    public int is_critical;
    public int show_handled;
    public int admin_only;
    public int for_stat;
    public int type;

    public ExceptionsEntry ToEntry() => new()
    {
        Title = title,
        Description = description,
        Id = id,
        Pass = pass,
        ViewMode = view_mode,
        IsCritical = is_critical,
        ShowHandled = show_handled,
        AdminOnly = admin_only,
        ForStat = for_stat,
        Type = type,
    };
}

public sealed class CachedEntriesMap
{
    public CachedExceptionsEntry[] objects = [];
}
