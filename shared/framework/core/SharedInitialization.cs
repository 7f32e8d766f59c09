namespace Corvane;

/// <summary>Actions for each time that a host initialises the shared logic.</summary>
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

    /// <summary>The host calls it when it has initialised the shared logic.</summary>
    public static void DispatchInitializationEvent()
    {
        s_firstInitCompleted = true;
        // An action may add others, which then run by themselves.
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
