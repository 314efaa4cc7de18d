namespace Vantel.Amf;

/// <summary>An object that does not fit the classes registered for it, or a value that the format can't hold.</summary>
public sealed class AmfException : Exception
{
    public AmfException()
    {
    }

    public AmfException(string message) : base(message)
    {
    }

    public AmfException(string message, Exception innerException) : base(message, innerException)
    {
    }
}
