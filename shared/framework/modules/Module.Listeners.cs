namespace Corvane;

// Listeners for changes of any module, and the removal of all listeners. Each module class keeps its own listeners: see Module<T>.
public abstract partial class Module
{
    /// <summary>Callbacks that each remove a group of listeners. They run in the order in which they were added.</summary>
    static readonly List<Action> EventClearCalls = [() => AnyModuleChange = null];

    /// <summary>Raised on the client when the server has sent changed modules. The threads of client and server may add listeners at the same time.</summary>
    public static event Action? AnyModuleChange;

    public static void ProfileChanged() => AnyModuleChange?.Invoke();

    /// <summary>Removes all listeners of all modules. Called when the game restarts.</summary>
    public static void ClearAllEventListeners()
    {
        Action[] calls;
        lock (EventClearCalls)
            calls = [.. EventClearCalls];
        foreach (var clear in calls)
            clear();
    }

    /// <summary>
    /// Adds a callback that <see cref="ClearAllEventListeners"/> calls. Each module class and each filter registers one that removes its
    /// listeners.
    /// </summary>
    private protected static void AddClearCall(Action clear)
    {
        lock (EventClearCalls)
            EventClearCalls.Add(clear);
    }
}
