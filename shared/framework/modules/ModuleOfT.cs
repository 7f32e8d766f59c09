namespace Corvane;

/// <summary>The base class of all modules. Gives access to the current player's module, and notifies listeners of its changes.</summary>
/// <remarks>
/// For example, <c>Inventory.InstanceReadonly.level</c> is the player's level, and <see cref="Changed"/> is raised when the level rises. The other files of
/// this class contain the base classes of requests, which change modules, and <see cref="Filter{TK}"/>, for listeners of a single number.
/// </remarks>
/// <typeparam name="T">The derived class itself, as in <c>class Inventory : Module&lt;Inventory&gt;</c>.</typeparam>
public abstract partial class Module<T> : Module where T : Module<T>
{
    static Action? s_changeListeners;

    static Module() => EventClearCall += ClearEvents;

    /// <summary>A condition on the module. The client can wait for it: <c>await new Inventory.Predicate(wallet => wallet.level >= 5)</c>.</summary>
    public delegate bool Predicate(T module);

    /// <summary>The current profile's module, for reading only.</summary>
    /// <remarks>Null if the current thread has no profile. The type doesn't say so, because almost all code runs with a profile.</remarks>
    public static T InstanceReadonly => Profile.current?.GetModule<T>(readOnly: true)!;

    /// <summary>Like <see cref="InstanceReadonly"/>, but for changing the module. Each access marks the module as changed.</summary>
    public static T Instance => Profile.current?.GetModule<T>(readOnly: false)!;

    /// <summary>Returns the module of the given profile, for reading only.</summary>
    public static T From(Profile profile) => profile.GetModule<T>(readOnly: true)!;

    /// <summary>Raised on the client when the module has changed. If the profile is loaded, a new listener is also called at once.</summary>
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

    /// <summary>The same as <see cref="Changed"/>, for code that has an object of an unknown module.</summary>
    public override event Action OnChange
    {
        add => Changed += value;
        remove => Changed -= value;
    }

    /// <summary>Adds a listener to <see cref="Changed"/>. Returns an action that removes it, for code that collects such actions.</summary>
    public static Action Follow(Action callback)
    {
        Changed += callback;
        return () => Changed -= callback;
    }

    /// <summary>Adds a listener to <see cref="Changed"/>, or removes it. A listener that was already added isn't added again.</summary>
    /// <remarks>A single method for both, so that <see cref="ClientProfile.ModulesSubscriber"/> can store it for each of its modules.</remarks>
    public static void SetListener(Action callback, bool enabled)
    {
        Changed -= callback;
        if (enabled)
            Changed += callback;
    }

    /// <summary>Removes all listeners. Called when the game restarts.</summary>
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

    /// <summary>Whether the client's profile is loaded. Throws if the current profile is a server's, because only clients have listeners.</summary>
    static bool ListenersAreCalledAtOnce => Profile.current != null && Profile.clientProfile.initialized;
}
