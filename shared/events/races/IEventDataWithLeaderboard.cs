namespace Corvane;

/// <summary>An event in which players compete on leaderboards.</summary>
public interface IEventDataWithLeaderboard
{
    /// <summary>The maximum number of players on one leaderboard.</summary>
    int BasketSize { get; }
}
