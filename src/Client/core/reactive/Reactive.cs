/// <summary>
/// An observable value, which raises events when it changes. A struct: keep it in a plain field and use it there. Behind a property or in a
/// readonly field, changes are lost.
/// </summary>
public struct Reactive<T> : IDisposable
{
    /// <summary>Don't call a new subscriber of <see cref="Changed"/> or <see cref="ChangedValue"/> at once.</summary>
    public bool disableInvocationOnSubscription;

    /// <summary>Logs each change.</summary>
    public bool log;

    /// <summary>The name in the log; the type's name when empty.</summary>
    public string? debugName;

    private PriorityEvent? changed_;
    private PriorityEvent<T>? changedT_;

    /// <summary>Subscribes and calls the new handler at once.</summary>
    public event Action Changed
    {
        add
        {
            ChangedEvent.Subscribe(value);
            if (!disableInvocationOnSubscription)
                value();
        }
        remove => changed_?.Unsubscribe(value);
    }

    /// <summary>Subscribes and calls the new handler at once with the current value.</summary>
    public event Action<T> ChangedValue
    {
        add
        {
            ChangedValuedEvent.Subscribe(value);
            if (!disableInvocationOnSubscription)
                value(Value);
        }
        remove => changedT_?.Unsubscribe(value);
    }

    public T Value { get; private set; }

    /// <summary>The value before the last change.</summary>
    public T PreviousValue { get; private set; }

    /// <summary>The change event itself, for subscribing with a sort value. Such subscribers are not called at once.</summary>
    public PriorityEvent ChangedEvent => ReactiveEvents.Ensure(ref changed_);

    /// <inheritdoc cref="ChangedEvent"/>
    public PriorityEvent<T> ChangedValuedEvent => ReactiveEvents.Ensure(ref changedT_);

    public static implicit operator T(Reactive<T> holder) => holder.Value;

    public readonly T Get() => Value;

    /// <summary>Makes the event without arguments now, so that copies of this holder share it.</summary>
    public void InitChangedEvent() => ReactiveEvents.Ensure(ref changed_);

    /// <param name="force">Counts as a change although the value is the same.</param>
    /// <param name="silent">Raise no event.</param>
    public void Set(T value, bool force = false, bool silent = false)
    {
        if (!force && EqualityComparer<T>.Default.Equals(value, Value))
            return;
        PreviousValue = Value;
        Value = value;
        if (!silent)
            ReactiveEvents.Raise(changedT_, ref changed_, value);
        if (log)
            ReactiveEvents.LogChange(ref debugName, typeof(Reactive<T>).Name, value);
    }

    public readonly void Dispose()
    {
        changedT_?.Dispose();
        changed_?.Dispose();
    }

    public override readonly string ToString() => Value?.ToString() ?? "";
}
