namespace Corvane;

/// <summary>Actions that a host runs each time it initialises the shared logic.</summary>
public static class SharedInitialization
{
    static readonly List<Action> EachInitializationCallbacks = [];
    static bool s_firstInitCompleted;

    /// <summary>Adds an action. If the shared logic is already initialised, it also runs at once.</summary>
    public static void OnEachInitialization(Action callback)
    {
        EachInitializationCallbacks.Add(callback);
        if (s_firstInitCompleted)
            Run(callback);
    }

    public static void DispatchInitializationEvent()
    {
        s_firstInitCompleted = true;
        foreach (var callback in EachInitializationCallbacks)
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
