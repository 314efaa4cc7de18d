namespace Statistics;

/// <summary>Remembers the screen before the current one. A game derives from it to say when its screen changes.</summary>
public class CurrentScreenDataBase : ICurrentScreenData
{
    private string? currentScreen_;

    public virtual string? CurrentScreen
    {
        get => currentScreen_;
        set
        {
            if (!string.IsNullOrEmpty(currentScreen_) && currentScreen_ != value)
                PreviousScreen = currentScreen_;
            currentScreen_ = value;
        }
    }

    public virtual string? PreviousScreen { get; set; }

    public virtual void Init(Context context)
    {
        PreviousScreen = "";
        OnInit(context);
    }

    protected virtual void OnInit(Context context)
    {
    }
}
