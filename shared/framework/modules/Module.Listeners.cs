namespace Corvane;

// Events that concern all modules. For the changes of a single module, see Module<T>.Changed.
public abstract partial class Module
{
    /// <summary>Raised on the client when the server has sent changed modules.</summary>
    public static event Action? AnyModuleChange;

    /// <summary>Raised when the game restarts. Each module class, and each <see cref="Module{T}.Filter{TK}"/>, then removes its own listeners.</summary>
    /// <remarks>These classes subscribe only once, in their static constructors, so their subscriptions must outlast the restart.</remarks>
    private protected static event Action? EventClearCall;

    /// <summary>Raises <see cref="AnyModuleChange"/>.</summary>
    public static void ProfileChanged() => AnyModuleChange?.Invoke();

    /// <summary>Removes the listeners of all modules. Called when the game restarts.</summary>
    public static void ClearAllEventListeners()
    {
        AnyModuleChange = null;
        EventClearCall?.Invoke();
    }
}
