namespace Corvane.Contracts;

/// <summary>The settings of a timed event: when it runs, and how many players share a leaderboard.</summary>
public sealed class TLEInstanceProperties
{
    public string? Id { get; set; }
    public DateTime StartTime { get; set; }
    public TimeSpan Duration { get; set; }
    public uint RatingBasketSize { get; set; }
    public bool Paused { get; set; }
    public string? JsonPayload { get; set; }
    public byte[]? BinaryPayload { get; set; }
    public string? SLVersion { get; set; }
}

public sealed class TLELeaderboardProperties
{
    public string? Id { get; set; }
    public uint Tier { get; set; }
    public TLEInstanceProperties? TLEInstanceProperties { get; set; }
}

public sealed class TLEPlayerScore
{
    public string? PlayerId { get; set; }
    public long Score { get; set; }
}

public sealed class TLEPlayerRank
{
    public int Rank { get; set; }
    public TLEPlayerScore? PlayerScore { get; set; }
    public string? JsonPayload { get; set; }
    public byte[]? BinaryPayload { get; set; }
}

/// <summary>Whether a new leaderboard may be created for a player who registers when all leaderboards of the tier are full.</summary>
public enum RegistrationStrategy
{
    FillOrCreateNewBasket = 0,
    FillExistingBasket = 1,
}

public sealed class PlayerRegistrationRequest
{
    public uint Tier { get; set; }
    public TLEPlayerScore? PlayerScore { get; set; }
    public byte[]? BinaryPayload { get; set; }
    public RegistrationStrategy Strategy { get; set; }
    public DateTime PivotTime { get; set; } = GameTime.realtime.ToDateTime;
    public string? JsonPayload { get; set; }
}

public sealed class PlayerScoreRequest
{
    public TLEPlayerScore? PlayerScore { get; set; }
    public DateTime PivotTime { get; set; } = GameTime.realtime.ToDateTime;
}
