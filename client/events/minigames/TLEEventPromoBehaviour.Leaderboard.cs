namespace Corvane.Events;

// The leaderboard of a time-limited event (TLE), and how its ranks have changed. They are compared with a leaderboard that is stored on this device: the
// previous one, until the player has seen the current one.
public abstract partial class TLEEventPromoBehaviour
{
    public bool HasLeaderboard => Progress is { HasLeaderboard: true };

    /// <summary>The title of the leaderboard until there are final results.</summary>
    public virtual LString EmptyRatingHeader => Data.caption;

    /// <summary>The leaderboard that <see cref="GetLeaderboard"/> has loaded last. Null before that, or if it has no players.</summary>
    public TLE.TLELeaderboard? Leaderboard { get; private set; }

    /// <summary>The stored state of <see cref="Leaderboard"/>. Null before the first loading, or if the stored leaderboard is that of another event.</summary>
    public TLE.TLELeaderboard? PrevLeaderboard =>
        Leaderboard != null && Storage.Player() is { } stored && stored.leaderboardId == Leaderboard.leaderboardId ? stored.leaderboard : null;

    /// <summary>Returns how many ranks a player has gained. Negative if the player has lost ranks, and 0 if one of the ranks isn't known.</summary>
    public int RatingOffsetForPlayer(string? playerId) =>
        Leaderboard is { } now && PrevLeaderboard is { } before
        && now.TryGetPlayerRank(playerId, out int rank) && before.TryGetPlayerRank(playerId, out int previousRank) ? previousRank - rank : 0;

    /// <summary>Stores the current leaderboard, so that <see cref="RatingOffsetForPlayer"/> compares the next one with it.</summary>
    public void SaveLeaderboard()
    {
        if (Progress is not { HasLeaderboard: true } progress || Leaderboard == null)
            return;
        var stored = Storage.Player();
        stored.leaderboardId = progress.Leaderboard;
        stored.leaderboard = Leaderboard;
    }

    /// <summary>Loads the current leaderboard from the server. If that fails, the last one is kept.</summary>
    public async Task GetLeaderboard()
    {
        if (Progress is not { } progress)
        {
            // The event is over. Its final leaderboard stays available until another event stores its own.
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
            return;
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
