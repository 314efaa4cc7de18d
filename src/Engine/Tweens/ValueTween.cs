/*
 * Reads and writes the value through two delegates, at the moments that the base class picks. The
 * start is read as late as possible: at the first Show, or at once in TurnRound. Bind then fixes
 * both ends, and later passes and restarts use them again. When a delegate throws, Fail marks the
 * tween as broken, and IsGone then prevents further writes.
 */
namespace Quarn.Engine;

/// <summary>Moves one value from its start to its end.</summary>
internal sealed class ValueTween<T, TMath>(object? target, Func<T> get, Action<T> set, T given, float seconds) : Tween(target)
    where TMath : IValueMath<T>
{
    private T start = default!;
    private T end = default!;
    private bool isFrom;
    private bool isRelative;
    private bool isBound;

    /// <summary>
    /// A zero, negative, NaN or infinite duration becomes 0, for which Show takes the share 1 and
    /// so jumps to the end.
    /// </summary>
    internal override double Length { get; } = seconds > 0 && float.IsFinite(seconds) ? seconds : 0;

    private protected override void Show(double position, bool isLive)
    {
        if (IsGone)
            return;
        try
        {
            if (!isBound)
                Bind(get());
            T value = TMath.Blend(start, end, Eased(Length > 0 ? (float)(position / Length) : 1));
            if (TMath.IsFinite(value))
                set(value);
            else
                Fail(null, $"{value} is not finite");
        }
        catch (Exception exception)
        {
            Fail(exception, exception.Message);
        }
    }

    private protected override void ShowStart()
    {
        if (!isBound || IsGone)
            return;
        try
        {
            set(start);
        }
        catch (Exception exception)
        {
            Fail(exception, exception.Message);
        }
    }

    private protected override void TurnRound()
    {
        if (isFrom || isBound)
            return;
        isFrom = true;
        try
        {
            Bind(get());
        }
        catch (Exception exception)
        {
            Fail(exception, exception.Message);
        }

        ShowStart();
    }

    private protected override void MakeRelative()
    {
        if (isRelative || (isBound && !isFrom))
            return;
        isRelative = true;
        if (!isFrom)
            return;
        // The end still holds the value read by TurnRound, while the target already shows the
        // start. With 10 present and 3 given, the ends go from 3 and 10 to 13 and 10.
        Bind(end);
        ShowStart();
    }

    private void Bind(T current)
    {
        T other = isRelative ? TMath.Add(current, given) : given;
        (start, end) = isFrom ? (other, current) : (current, other);
        isBound = true;
    }
}
