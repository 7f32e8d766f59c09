namespace Corvane;

/// <summary>
/// The base of a module class <typeparamref name="T"/>, which gives it access to the current profile, a change event
/// and the kinds of requests that change it.
/// </summary>
public abstract partial class Module<T> : Module where T : Module<T>
{
    static Action? s_changeListeners;

    static Module() => AddClearCall(ClearEvents);

    /// <summary>A test on the module, for code that waits until it holds.</summary>
    public delegate bool Predicate(T module);

    /// <summary>
    /// The current profile's module, to be changed: it counts as changed from here on. Read through
    /// <see cref="InstanceReadonly"/>, which costs nothing at the end of a request.
    /// </summary>
    /// <remarks>None on a thread that runs no profile.</remarks>
    public static T Instance => Profile.current?.GetModule<T>(readOnly: false)!;

    /// <summary>The current profile's module, to be read.</summary>
    /// <remarks>None on a thread that runs no profile.</remarks>
    public static T InstanceReadonly => Profile.current?.GetModule<T>(readOnly: true)!;

    /// <summary>
    /// The module changed. A new listener is called at once if the profile is loaded. A listener that fails stops the
    /// ones after it.
    /// </summary>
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

    /// <summary>Listens to <see cref="Changed"/>.</summary>
    /// <returns>Ends that.</returns>
    public static Action Follow(Action callback)
    {
        Changed += callback;
        return () => Changed -= callback;
    }

    static bool ListenersAreCalledAtOnce => Profile.current != null && Profile.clientProfile.initialized;

    /// <summary>The module of a given profile, to be read.</summary>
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
