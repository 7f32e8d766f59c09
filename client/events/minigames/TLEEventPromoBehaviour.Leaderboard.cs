namespace Corvane.Events;

// The leaderboard, and how the players' ranks have changed since the player last saw it. The state that the player saw is stored on this device:
// when the leaderboard is shown, before a new one is loaded, and at the end of the event.
public abstract partial class TLEEventPromoBehaviour
{
    /// <summary>The leaderboard that <see cref="GetLeaderboard"/> has loaded last. Null before that, or if it has no players.</summary>
    public TLE.TLELeaderboard? Leaderboard { get; private set; }

    /// <summary>The stored state of <see cref="Leaderboard"/>, from which changes of rank are computed. Null if none is stored.</summary>
    public TLE.TLELeaderboard? PrevLeaderboard =>
        Leaderboard != null && Storage.Player() is { } stored && stored.leaderboardId == Leaderboard.leaderboardId ? stored.leaderboard : null;

    public bool HasLeaderboard => Progress is { HasLeaderboard: true };

    /// <summary>The title of the leaderboard until there are final results.</summary>
    public virtual LString EmptyRatingHeader => Data.caption;

    /// <summary>Returns how many ranks a player has gained. Negative if the player has lost ranks, and 0 if one of the ranks isn't known.</summary>
    public int RatingOffsetForPlayer(string? playerId)
    {
        if (Leaderboard is not { } now || PrevLeaderboard is not { } before)
            return 0;
        if (!now.TryGetPlayerRank(playerId, out int rank) || !before.TryGetPlayerRank(playerId, out int previousRank))
            return 0;
        return previousRank - rank;
    }

    /// <summary>Stores the leaderboard, as the state with which <see cref="RatingOffsetForPlayer"/> compares the next one.</summary>
    public void SaveLeaderboard()
    {
        if (Progress is not { HasLeaderboard: true } progress || Leaderboard == null)
            return;
        var stored = Storage.Player();
        stored.leaderboardId = progress.Leaderboard;
        stored.leaderboard = Leaderboard;
    }

    /// <summary>Loads the current <see cref="Leaderboard"/> from the server. If that fails, the last one is kept.</summary>
    public async Task GetLeaderboard()
    {
        if (Progress is not { } progress)
        {
            // The event is gone from the profile, so nothing can be loaded any more.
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

    /// <summary>Gives a name and a picture to players who haven't sent theirs to the server.</summary>
    static void FillPayloads(TLEPlayerRank<TLEPlayerInfo>[] players)
    {
        foreach (var row in players)
            row.payload ??= row.playerId == Profile.current!.id ? TLEEventPromoProgress.GetPlayerInfo(Profile.current) : TLEEventPromoProgress.CreateFakeInfo();
    }

    /// <summary>The leaderboard that was stored last on this device. Events share this storage, so ranks are compared only if the id matches.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class LeaderboardStorage
    {
        public string? leaderboardId;
        public TLE.TLELeaderboard? leaderboard;
    }

    sealed class Storage : LocalStorage.LocalStorageData<TLEEventPromoBehaviour, LeaderboardStorage>;
}
