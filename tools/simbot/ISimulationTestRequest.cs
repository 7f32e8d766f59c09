namespace Source.Bot;

/// <summary>Something that the bot can do.</summary>
public interface ISimulationTestRequestBase
{
    /// <summary>What is more urgent is tried first.</summary>
    int simulationPriority { get; }

    /// <summary>Sends what was decided last.</summary>
    void PerformSimulationTest();
}

/// <typeparam name="T">What decisions are made with.</typeparam>
public interface ISimulationTestRequest<in T> : ISimulationTestRequestBase
{
    /// <summary>Decides what to send now.</summary>
    /// <returns>False when there is nothing to do.</returns>
    bool SetupSimulationTest(T context);
}

/// <summary>Prepares itself for each session.</summary>
public interface ISimulationTestRequestWithInit<in T> : ISimulationTestRequest<T>
{
    void InitSimulationTest(T context);
}

public interface ISimulationTestContext
{
    /// <summary>An attempt begins.</summary>
    void BeginBatch();

    /// <summary>The attempt has failed, and what it lacked is to be remembered.</summary>
    void EndBatch();
}
