namespace Corvane;

// Events that concern all modules. For the changes of a single module, see Module<T>.Changed.
public abstract partial class Module
{
    /// <summary>Raised on the client when the server has sent changed modules.</summary>
    public static event Action? AnyModuleChange;

    /// <summary>Raised when the game restarts. Each module class, and each <see cref="Module{T}.Filter{TK}"/>, then removes its own listeners.</summary>
    /// <remarks>
    /// These classes keep their listeners in private static fields, so only they can remove them. They subscribe to this event in their static constructors,
    /// which run only once. So never set the event itself to null.
    /// </remarks>
    private protected static event Action? EventClearCall;

    /// <summary>Raises <see cref="AnyModuleChange"/>. The client's profile calls this method after it has applied the server's changes.</summary>
    public static void ProfileChanged() => AnyModuleChange?.Invoke();

    /// <summary>Removes the listeners of all modules. Called when the game restarts. Objects that outlive the restart must subscribe again.</summary>
    public static void ClearAllEventListeners()
    {
        AnyModuleChange = null;
        EventClearCall?.Invoke();
    }
}
