namespace Source.Bot;

/// <summary>An action that the bot can perform.</summary>
public interface ISimulationTestRequestBase
{
    /// <summary>Requests with higher values are tried first.</summary>
    int simulationPriority { get; }

    /// <summary>Sends the request that was prepared last.</summary>
    void PerformSimulationTest();
}

/// <summary>An action that prepares its request with the help of a context.</summary>
/// <typeparam name="T">The type of the context.</typeparam>
public interface ISimulationTestRequest<in T> : ISimulationTestRequestBase
{
    /// <summary>Prepares the request to send.</summary>
    /// <returns>False if there is nothing to do.</returns>
    bool SetupSimulationTest(T context);
}

/// <summary>An action that needs to know when a session begins.</summary>
public interface ISimulationTestRequestWithInit<in T> : ISimulationTestRequest<T>
{
    /// <summary>Deletes the data of the previous session. Called each time the simulated player opens the game.</summary>
    void InitSimulationTest(T context);
}

/// <summary>Records which items are missing when an action fails, so that other actions can produce them.</summary>
public interface ISimulationTestContext
{
    /// <summary>Starts a new list of missing items. Called before each attempt to perform an action.</summary>
    void BeginBatch();

    /// <summary>Stores the items that the attempt lacked, so that other actions can produce them. Called after an attempt has failed.</summary>
    void EndBatch();
}
