namespace Pordex.Serialization;

public static class ExchangerUtils
{
    /// <summary>Returns the exchanger's buffer, attaching a new one when it has none.</summary>
    public static StateBuffer StateBuffer(IExchanger exchanger)
    {
        if (exchanger.GetStateBuffer() is { } attached)
            return attached;

        var buffer = new StateBuffer();
        exchanger.SetStateBuffer(buffer);
        return buffer;
    }

    /// <inheritdoc cref="StateBuffer(IExchanger)"/>
    public static void StateBuffer(IExchanger exchanger, out StateBuffer buffer) => buffer = StateBuffer(exchanger);
}
