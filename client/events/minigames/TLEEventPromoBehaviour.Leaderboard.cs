namespace Corvane.Events;

// The leaderboard of a time-limited event (TLE), and how many ranks each player has gained since the previous one was loaded:
// 1. GetLeaderboard stores the old leaderboard on this device, as PrevLeaderboard, and loads the current one.
// 2. When the player opens the leaderboard, RatingOffsetForPlayer compares both.
// 3. After that, SaveLeaderboard stores the current one. So there is no difference until a new one is loaded.
public abstract partial class TLEEventPromoBehaviour
{
    public bool HasLeaderboard => Progress is { HasLeaderboard: true };

    /// <summary>The title of the leaderboard until there are final results.</summary>
    public virtual LString EmptyRatingHeader => Data.caption;

    /// <summary>The leaderboard that <see cref="GetLeaderboard"/> has loaded last. Null before that, or if it has no players.</summary>
    public TLE.TLELeaderboard? Leaderboard { get; private set; }

    /// <summary>The leaderboard that is stored on this device. Null if it belongs to another event, or while there is no <see cref="Leaderboard"/>.</summary>
    public TLE.TLELeaderboard? PrevLeaderboard =>
        Leaderboard != null && Storage.Player() is { } stored && stored.leaderboardId == Leaderboard.leaderboardId ? stored.leaderboard : null;

    /// <summary>Returns how many ranks a player has gained. Negative if the player has lost ranks, and 0 if one of the ranks isn't known.</summary>
    public int RatingOffsetForPlayer(string? playerId)
    {
        if (Leaderboard is not { } current || PrevLeaderboard is not { } previous)
            return 0;
        if (!current.TryGetPlayerRank(playerId, out int rank) || !previous.TryGetPlayerRank(playerId, out int previousRank))
            return 0;
        return previousRank - rank;
    }

    /// <summary>Stores <see cref="Leaderboard"/>, so that it becomes the <see cref="PrevLeaderboard"/>. Does nothing without a leaderboard.</summary>
    public void SaveLeaderboard()
    {
        if (Progress is not { HasLeaderboard: true } progress || Leaderboard == null)
            return;
        var stored = Storage.Player();
        stored.leaderboardId = progress.Leaderboard;
        stored.leaderboard = Leaderboard;
    }

    /// <summary>Stores the old <see cref="Leaderboard"/>, and loads the current one from the server. If that fails, the old one is kept.</summary>
    public async Task GetLeaderboard()
    {
        if (Progress is not { } progress)
        {
            // The event is over. Its stored leaderboard, usually the final one, stays available until the game is restarted or another event stores its own.
            Leaderboard = PrevLeaderboard;
            return;
        }
        if (!progress.HasLeaderboard)
            return;
        SaveLeaderboard();
        try
        {
            var answer = await new TLE.GetTLELeaderboard { leaderboardId = progress.Leaderboard };
            Leaderboard = answer.players is { Length: > 0 } ? answer : null;
        }
        catch (Exception failure)
        {
            Log.Warning($"No leaderboard: {failure.Message}");
        }
        FillPayloads(Leaderboard?.players ?? []);
    }

    /// <summary>Fills in names and pictures that players haven't sent to the server: the player's own, and "Unknown Player" for all others.</summary>
    static void FillPayloads(TLEPlayerRank<TLEPlayerInfo>[] players)
    {
        foreach (var row in players)
            row.payload ??= row.playerId == Profile.current!.id ? TLEEventPromoProgress.GetPlayerInfo(Profile.current) : TLEEventPromoProgress.CreateFakeInfo();
    }

    /// <summary>The leaderboard that was stored last on this device. All events share this storage, so the id tells to which leaderboard it belongs.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class LeaderboardStorage
    {
        public string? leaderboardId;
        public TLE.TLELeaderboard? leaderboard;
    }

    sealed class Storage : LocalStorage.LocalStorageData<TLEEventPromoBehaviour, LeaderboardStorage>;
}
