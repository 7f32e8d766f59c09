namespace Source.Bot;

/// <summary>The configuration of a simulation: how often and how long the player plays, and what the charts show.</summary>
public abstract class SimulationTestConfig
{
    /// <summary>Calculates the value of a chart after a session.</summary>
    /// <param name="test">The simulation.</param>
    /// <param name="prev">The value after the previous session.</param>
    public delegate float Chart(SimulationTest test, float prev);

    /// <summary>The random generator that determines sessions and breaks.</summary>
    public Random random { get; init; } = new();

    /// <summary>The duration of a run, in simulated time.</summary>
    public Duration maxDuration { get; init; } = Duration.Days(150);

    public bool logsEnabled { get; init; }

    /// <summary>The average time that the player waits for something to finish during a session.</summary>
    public Duration idleBreak { get; init; } = Duration.Minutes(10);

    /// <summary>The average length of a usual break between two sessions.</summary>
    public Duration smallBreak { get; init; } = Duration.Minutes(90);

    /// <summary>The average length of a long break between two sessions. One break in five is long.</summary>
    public Duration largeBreak { get; init; } = Duration.Hours(12);

    public abstract SimulationTest Create(SimulationTestProfile profile, Predicate<ISimulationTestRequestBase>? requestFilter = null);

    public abstract IReadOnlyList<(string Name, Chart Chart)> GetCharts();

    /// <summary>Returns the length of the break before the next session.</summary>
    public virtual Duration GetNewSessionAdvanceTime() => random.Next(5) == 0 ? Randomize(largeBreak, 2) : Randomize(smallBreak, 3);

    /// <summary>Returns how many times the player may try to do something in the next session.</summary>
    public virtual int GetSessionActionLimit() => random.Next(150, 300);

    /// <summary>Returns how long the player waits for something to finish. Zero ends the session.</summary>
    public virtual Duration GetWaitingIdleTime() => Duration.Seconds(random.Next(2 * idleBreak.value));

    /// <summary>Returns a random duration.</summary>
    /// <param name="source">The average.</param>
    /// <param name="div">The maximum deviation as a fraction of the average: 2 means one half, 3 means one third.</param>
    Duration Randomize(Duration source, int div)
    {
        int range = source.value / div;
        return Duration.Seconds(source.value - range + random.Next(2 * range));
    }
}
