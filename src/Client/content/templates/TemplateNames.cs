namespace TemplatesManagement;

public static class TemplateHolders
{
    public static readonly string _SystemUITemplatesHolder = "_SystemUITemplatesHolder";
}

public static class TemplateNames
{
    public static readonly string SystemCanvas = "SystemCanvas";
    public static readonly string ExceptionDialog = "ExceptionDialog";
    public static readonly string UIBroadcastPanel = "UIBroadcastPanel";
    public static readonly string UIClientVersion = "UIClientVersion";
    public static readonly string FrameCounter = "FrameCounter";
}
