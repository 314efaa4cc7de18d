/// <summary>Base of services that live in a context's registry.</summary>
public class SharedObject : ContextInstance;
