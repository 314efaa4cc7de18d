/*
 * Reuses message objects by concrete type and remembers which message belongs to which command.
 * The generic and the typed Get take an idle object through TakeIdle or create one, then set
 * cachedPool on it; Release queues an object again under its runtime type. A separate weak table
 * links a command to its processed message and has no effect on the queues. The queues have no
 * lock, so calls must not overlap.
 */
using System.Runtime.CompilerServices;
using SharedCommand;

namespace SharedModel;

public interface ISharedModelMessagePool
{
    T Get<T>() where T : SharedModelMessage, new();

    T Get<T>(string? id) where T : SharedModelMessage, new();

    SharedModelMessage Get(Type type, string? id);

    T GetMap<T>() where T : SharedModelMessage, new();

    SharedModelMessage? TryGetMessage(IBaseSharedCommand command);

    void SaveProcessedMessage<T>(T message, IBaseSharedCommand command) where T : SharedModelMessage;

    void RemoveProcessedMessage(IBaseSharedCommand command);

    void Release(object obj);
}

/// <summary>An object pool of messages. It also keeps each command's diff for as long as the command object is alive.</summary>
public sealed class SharedModelMessagePool : ISharedModelMessagePool
{
    private readonly Dictionary<Type, Queue<object>> pool_ = [];

    // Weak, or every command of a long session would stay in memory.
    private readonly ConditionalWeakTable<IBaseSharedCommand, SharedModelMessage> messages_ = [];

    public T Get<T>() where T : SharedModelMessage, new()
    {
        if (typeof(T).IsAssignableTo(typeof(IIdentifiable)))
            Exc.Report(ExcMap.RUNTIME_ERROR, "Use get by Id, for identifiable messages");
        var message = GetMap<T>();
        message.cachedPool = this;
        return message;
    }

    public T Get<T>(string? id) where T : SharedModelMessage, new()
    {
        var message = GetMap<T>();
        message.cachedPool = this;
        message.Id = id;
        return message;
    }

    /// <param name="id">Ignored for the messages of singleton records.</param>
    public SharedModelMessage Get(Type type, string? id)
    {
        // The type needs a public parameterless constructor, and the cast throws if it is not a
        // message type.
        var message = (SharedModelMessage)(TakeIdle(type) ?? Activator.CreateInstance(type)!);
        message.cachedPool = this;
        if (id is not null && message is IIdentifiable)
            message.Id = id;
        return message;
    }

    /// <summary>
    /// Unlike the Get methods, this leaves cachedPool as it is, so a caller that needs it must set
    /// it.
    /// </summary>
    public T GetMap<T>() where T : SharedModelMessage, new() => (T?)TakeIdle(typeof(T)) ?? new T();

    public SharedModelMessage? TryGetMessage(IBaseSharedCommand command) =>
        messages_.TryGetValue(command, out var message) ? message : null;

    public void SaveProcessedMessage<T>(T message, IBaseSharedCommand command) where T : SharedModelMessage
    {
        message.cachedCommand = null;
        // Add throws if the command already has an entry, so remove the old one before saving
        // again.
        messages_.Add(command, message.Root());
    }

    /// <summary>
    /// Only drops the link; the message is not queued for reuse here.
    /// </summary>
    public void RemoveProcessedMessage(IBaseSharedCommand command) => messages_.Remove(command);

    /// <summary>Returns an object to the pool without clearing it; a message clears itself first.</summary>
    public void Release(object obj)
    {
        if (obj is IBaseSharedCommand)
            Exc.Report(ExcMap.RUNTIME_ERROR, "Use RemoveProcessedMessage, for ISharedCommand");
        if (!pool_.TryGetValue(obj.GetType(), out var idle))
            pool_.Add(obj.GetType(), idle = new Queue<object>());
        // Release an object once per use: queued twice, it would be handed to two callers.
        idle.Enqueue(obj);
    }

    /// <summary>
    /// Looks up the exact type, so a derived object is not handed out for its base. Returns null if
    /// the queue is missing or empty.
    /// </summary>
    private object? TakeIdle(Type type) => pool_.TryGetValue(type, out var idle) && idle.TryDequeue(out var found) ? found : null;
}

/// <summary>Holds the message pool of a context.</summary>
public sealed class SharedModelMessagePoolHolder : SharedObjectWithDisposeFlagCheck
{
    private SharedModelMessagePool instance_ = null!;

    public SharedModelMessagePool Get => instance_;

    protected override void Initialize() => instance_ = new SharedModelMessagePool();
}
