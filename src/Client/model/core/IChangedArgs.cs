namespace SharedModel;

/// <summary>What the event of a record's field tells: the new value, the old one and the record.</summary>
public interface IChangedArgs;
