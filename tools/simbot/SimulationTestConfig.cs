namespace Source.Bot;

/// <summary>How often and how long the bot plays, and what is measured.</summary>
public abstract class SimulationTestConfig
{
    /// <summary>A value after a session, made from the one before.</summary>
    public delegate float Chart(SimulationTest test, float prev);

    /// <summary>Decides when the player comes and goes.</summary>
    public Random random { get; init; } = new();

    /// <summary>How much simulated time a run takes.</summary>
    public Duration maxDuration { get; init; } = Duration.Days(150);

    public bool logsEnabled { get; init; }

    /// <summary>Twice as long, at most, does the player wait for something to finish.</summary>
    public Duration idleBreak { get; init; } = Duration.Minutes(10);

    /// <summary>Between most sessions.</summary>
    public Duration smallBreak { get; init; } = Duration.Minutes(90);

    /// <summary>Between one in five.</summary>
    public Duration largeBreak { get; init; } = Duration.Hours(12);

    public abstract SimulationTest Create(SimulationTestProfile profile, Predicate<ISimulationTestRequestBase>? requestFilter = null);

    /// <summary>With their names.</summary>
    public abstract IReadOnlyList<(string Name, Chart Chart)> GetCharts();

    /// <summary>The break before a session.</summary>
    public virtual Duration GetNewSessionAdvanceTime() => random.Next(5) == 0 ? Randomize(largeBreak, 2) : Randomize(smallBreak, 3);

    /// <summary>What the player may try in one session.</summary>
    public virtual int GetSessionActionLimit() => random.Next(150, 300);

    /// <summary>Zero ends the session.</summary>
    public virtual Duration GetWaitingIdleTime() => Duration.Seconds(random.Next(2 * idleBreak.value));

    /// <summary>A little more or less than that.</summary>
    /// <param name="source">The mean.</param>
    /// <param name="div">The part of it by which the result differs at most.</param>
    Duration Randomize(Duration source, int div)
    {
        int range = source.value / div;
        return Duration.Seconds(source.value - range + random.Next(2 * range));
    }
}
