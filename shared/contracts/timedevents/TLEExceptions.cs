/*
 * Attaches to a failure the id of the event, or of the leaderboard and player, that it concerns;
 * catching TLEException covers both kinds.
 */
namespace Corvane.Contracts;

/// <summary>Thrown when the service for timed events refuses a call.</summary>
public abstract class TLEException(string? message, Exception? inner) : Exception(message, inner);

public class TLEInstanceException(string? instanceId, string? message, Exception? inner = null) : TLEException(message, inner)
{
    public string? TLEInstanceId { get; } = instanceId;
}

public class TLELeaderboardException(string? leaderboardId, string? playerId, string? message, Exception? inner = null)
    : TLEException(message, inner)
{
    /// <summary>
    /// After a failed ParseId, this is the text that was still unsplit: "ev7" for "ev7_lb2_x".
    /// </summary>
    public string? TLELeaderboardId { get; } = leaderboardId;
    public string? PlayerId { get; } = playerId;
}
