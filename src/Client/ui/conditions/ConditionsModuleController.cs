using Conditions;
using ConditionsSharedLogic;

namespace ConditionsModule;

public static class ConditionsModuleController
{
    /// <summary>Registers the condition engine in a context, unless it is there. It tracks nothing until it is started.</summary>
    public static void Execute(Context context)
    {
        SharedConditionsManager.Init(context.assemblyScanner);
        context.shared.Get<ConditionsTrackersController>();
    }
}
