namespace Corvane;

/// <summary>Callbacks that run each time a host initializes the shared logic. Not used at present.</summary>
public static class SharedInitialization
{
    static readonly List<Action> EachInitializationCallbacks = [];
    static bool s_firstInitCompleted;

    /// <summary>Adds a callback for all later initializations. Also runs it at once if the shared logic is already initialized.</summary>
    public static void OnEachInitialization(Action callback)
    {
        EachInitializationCallbacks.Add(callback);
        if (s_firstInitCompleted)
            Run(callback);
    }

    /// <summary>Runs all callbacks. A host must call this method after it has initialized the shared logic.</summary>
    public static void DispatchInitializationEvent()
    {
        s_firstInitCompleted = true;
        // Iterates over a copy, because a callback may add further ones, which then run immediately.
        foreach (var callback in EachInitializationCallbacks.ToArray())
            Run(callback);
    }

    static void Run(Action callback)
    {
        try
        {
            callback();
        }
        catch (Exception exception)
        {
            Logger.Current.LogException(exception);
        }
    }
}
