namespace SharedModel;

/// <summary>The arguments of a field's change event: the new value, the old value and the record.</summary>
public interface IChangedArgs;
