using System.Globalization;

namespace ObrelEngine.Utils;

/// <summary>The non-generic base of the argument editors, which the registry uses whatever the type of the value.</summary>
[CachedType(CachedTypeMode.Normal)]
public abstract class DebugArgumentController : DebugArgumentControllerBase
{
    internal DebugArgumentController Copy() => (DebugArgumentController)MemberwiseClone();

    /// <summary>Draws the editor for a preset row's value and returns that. The editor's own value, which is the plain row's, stays.</summary>
    /// <param name="other">Null starts with the editor's own value.</param>
    internal abstract object? EditOther(object? other, GuiStyle labelStyle);
}

/// <summary>Base of the editors for one value type. A subclass says which field it draws and how its value is stored.</summary>
/// <param name="leastWidth">The minimum width of the field at scale 1. The field grows with its text, up to the end of the row.</param>
public abstract class DebugArgumentController<T>(float leastWidth) : DebugArgumentController
{
    private const float CaretRoom = 8;

    protected T value_ = default!;

    public override object? AsObject => value_;

    protected override float InputWidth => Math.Max(leastWidth * styles.scale, styles.input.WidthOf(Text) + CaretRoom);

    /// <summary>The value as the field shows it.</summary>
    protected virtual string Text => Convert.ToString(value_, CultureInfo.InvariantCulture) ?? "";

    protected IPrefs Prefs => environment_.prefs;

    public sealed override void RenderInput() =>
        value_ = Field(environment_.layout, Math.Max(leastWidth * styles.scale, Math.Min(InputWidth, Gui.FreeWidth)));

    /// <summary>Takes a preset's value. A value of another type resets the editor.</summary>
    public override void TryRead(object? value) => value_ = value is T typed ? typed : default!;

    internal sealed override object? EditOther(object? other, GuiStyle labelStyle)
    {
        var own = value_;
        try
        {
            if (other is not null)
                TryRead(other);
            OnGui(false, null, labelStyle);
            return value_;
        }
        finally
        {
            value_ = own;
        }
    }

    /// <summary>Draws the field and returns its value.</summary>
    protected abstract T Field(IMGUILayout layout, float width);
}
