namespace Corvane;

/// <summary>The data of a player that others see on a leaderboard.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class TLEPlayerInfo
{
    public string? nickname;
    public int level;
    public ItemId avatarId;
}

/// <summary>One row of a leaderboard: a player with rank and score.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class TLEPlayerRank<T>
{
    /// <summary>The player's rank. The winner has rank 0.</summary>
    public int rank;

    public long score;
    public string? playerId;
    public T? payload;
}

/// <summary>One run of an event, as stored by the service that manages the leaderboards.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class TLEEventInfo
{
    public string? eventId;
    public Timestamp startTime;
    public Duration duration;
    public int basketSize;
}
