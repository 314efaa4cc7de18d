using ObrelEngine.Utils;

namespace Quarn.Game.Tests.Devtools;

/// <summary>Finds the marked methods of one class of the tests, and the game's own editors.</summary>
internal sealed class SampleScanner(Type owner) : IAssemblyScanner
{
    /// <summary>When set, answers wait here until the test gives them.</summary>
    public Queue<Action>? Delayed { get; set; }

    public bool Enabled => true;

    public bool TrySetEditorNextCall(bool enabled) => false;

    public Dictionary<string, Type> GetAllTypesWithAttribute<T>() where T : Attribute => [];

    public Dictionary<string, Type> GetTypesMapByNameSafe<T>() => new CachedAssemblyScanner().GetTypesMapByNameSafe<T>();

    public void GetMethodsWithAttribute<T>(ScannerArgs args) where T : Attribute
    {
        if (Delayed is null)
            Answer();
        else
            Delayed.Enqueue(Answer);

        void Answer()
        {
            args.progressHandler!(1);
            args.methods = [null, .. owner.GetMethods(args.flags).Where(method => method.IsDefined(typeof(T), false))];
            args.callback!(args);
        }
    }
}
