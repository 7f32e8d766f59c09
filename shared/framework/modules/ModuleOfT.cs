namespace Corvane;

/// <summary>
/// The base class of the module <typeparamref name="T"/>. Provides the current profile's instance, a change event
/// and base classes for requests.
/// </summary>
public abstract partial class Module<T> : Module where T : Module<T>
{
    static Action? s_changeListeners;

    static Module() => EventClearCall += ClearEvents;

    /// <summary>A condition on the module. Client code can await a predicate, and continues when it returns true.</summary>
    public delegate bool Predicate(T module);

    /// <summary>
    /// The current profile's module, for changing it. Reading through <see cref="InstanceReadonly"/> is cheaper,
    /// because this property marks the module as changed.
    /// </summary>
    /// <remarks>Null if the current thread has no profile.</remarks>
    public static T Instance => Profile.current?.GetModule<T>(readOnly: false)!;

    /// <summary>The current profile's module, for reading only.</summary>
    /// <remarks>Null if the current thread has no profile.</remarks>
    public static T InstanceReadonly => Profile.current?.GetModule<T>(readOnly: true)!;

    /// <summary>Raised when the module has changed. If the profile is loaded, a new listener is also called at once.</summary>
    /// <remarks>If a listener throws, the exception is logged and the listeners after it aren't called.</remarks>
    public static event Action Changed
    {
        add
        {
            s_changeListeners += value;
            if (ListenersAreCalledAtOnce)
                value();
        }
        remove => s_changeListeners -= value;
    }

    public override event Action OnChange
    {
        add => Changed += value;
        remove => Changed -= value;
    }

    /// <summary>Adds a listener to <see cref="Changed"/>.</summary>
    /// <returns>An action that removes the listener.</returns>
    public static Action Follow(Action callback)
    {
        Changed += callback;
        return () => Changed -= callback;
    }

    static bool ListenersAreCalledAtOnce => Profile.current != null && Profile.clientProfile.initialized;

    /// <summary>Returns this module of the given profile, for reading only.</summary>
    public static T From(Profile profile) => profile.GetModule<T>(readOnly: true)!;

    public static void SetListener(Action callback, bool enabled)
    {
        Changed -= callback;
        if (enabled)
            Changed += callback;
    }

    public static void ClearEvents() => s_changeListeners = null;

    public override void NotifyChanges()
    {
        try
        {
            s_changeListeners?.Invoke();
        }
        catch (Exception exception)
        {
            Logger.Current.LogException(exception);
        }
    }
}
