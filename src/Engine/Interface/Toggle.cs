namespace Quarn.Engine;

/// <summary>A switch that a click turns on or off.</summary>
public sealed class Toggle : Control
{
    [Stored] private bool isOn = false;
    [Stored] private Graphic? mark = null;

    /// <summary>Raised whenever the value really changes, by a click or by code.</summary>
    public event Action<bool>? Changed;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;
            isOn = value;
            ShowMark();
            Changed?.Invoke(value);
        }
    }

    /// <summary>The check mark. Its object is active while the toggle is on.</summary>
    public Graphic? Mark
    {
        get => mark.OrNone();
        set
        {
            mark = value;
            ShowMark();
        }
    }

    public void ClearChanged() => Changed = null;

    protected override void OnClicked(PointerEvent e) => IsOn = !isOn;

    internal override void Entered()
    {
        base.Entered();
        ShowMark();
    }

    private void ShowMark() => Mark?.SceneObject.SetActive(isOn);
}
