namespace Corvane;

/// <summary>An event in which players compete.</summary>
public interface IEventDataWithLeaderboard
{
    /// <summary>How many share a leaderboard.</summary>
    int BasketSize { get; }
}
