namespace Corvane;

/// <summary>What other players see of one on a leaderboard.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class TLEPlayerInfo
{
    public string? nickname;
    public int level;
    public ItemId avatarId;
}

/// <summary>A row of a leaderboard.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class TLEPlayerRank<T>
{
    /// <summary>The winner's is 0.</summary>
    public int rank;

    public long score;
    public string? playerId;
    public T? payload;
}

/// <summary>A run of an event as the service of timed events knows it.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class TLEEventInfo
{
    public string? eventId;
    public Timestamp startTime;
    public Duration duration;
    public int basketSize;
}
