/// <summary>The base of classes that stand for a whole table.</summary>
public abstract class ContentMapBase;
