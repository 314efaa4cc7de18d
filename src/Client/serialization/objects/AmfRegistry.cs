namespace Vantel.Amf;

/// <summary>Maps the class names of encoded objects to classes of the program. Objects without a name need no class.</summary>
public class AmfRegistry
{
    private readonly Dictionary<string, IAmfClassDescriptor> _aliases = [];
    private readonly Dictionary<Type, IAmfClassDescriptor> _types = [];

    public AmfRegistry()
    {
        Register(typeof(AmfObject), new AmfAnonymousClassDescriptor());
    }

    /// <summary>Registers a class marked with <see cref="AmfClassAttribute"/>; a later registration replaces an earlier one.</summary>
    public virtual void RegisterClassAlias(Type type) => Register(type, new AmfClassDescriptor(type));

    public virtual IAmfClassDescriptor GetByAlias(string name) => _aliases.TryGetValue(name, out var descriptor)
        ? descriptor
        : throw new AmfException($"No class has been registered for the class alias \"{name}\".");

    public virtual IAmfClassDescriptor GetByType(Type valueType) => _types.TryGetValue(valueType, out var descriptor)
        ? descriptor
        : throw new AmfException($"No class has been registered for the type \"{valueType.Name}\".");

    private void Register(Type type, IAmfClassDescriptor descriptor)
    {
        _aliases[descriptor.Alias] = descriptor;
        _types[type] = descriptor;
    }
}
