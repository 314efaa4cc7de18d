namespace Vantel.Amf;

/// <summary>Maps the class names of encoded objects to classes of the program.</summary>
public class AmfRegistry
{
    public virtual void RegisterClassAlias(Type type) => throw new NotImplementedException();
}
