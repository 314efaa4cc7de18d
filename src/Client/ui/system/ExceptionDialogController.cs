namespace SystemUI;

[Placeholder("exception dialog")]
public sealed class ExceptionDialogController : ContextInstance;
