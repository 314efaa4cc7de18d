namespace SystemUI;

[Placeholder("system canvas")]
public sealed class UISystemCanvas : ContextInstance;
