namespace ConditionsModule;

[Placeholder("conditions")]
public static class ConditionsModuleController
{
    /// <summary>Starts the condition engine of a context.</summary>
    public static void Execute(Context context)
    {
    }
}
