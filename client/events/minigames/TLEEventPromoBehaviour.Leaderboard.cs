using Corvane.Modules;

namespace Corvane.Events;

// The leaderboard, and how the players' ranks have changed.
public abstract partial class TLEEventPromoBehaviour
{
    public TLE.TLELeaderboard? Leaderboard { get; private set; }

    /// <summary>An earlier state of <see cref="Leaderboard"/>, from which changes of rank are computed. Null if none is stored.</summary>
    public TLE.TLELeaderboard? PrevLeaderboard =>
        Leaderboard != null && Storage.Player() is { } stored && stored.leaderboardId == Leaderboard.leaderboardId ? stored.leaderboard : null;

    public bool HasLeaderboard => Progress is { HasLeaderboard: true };

    public virtual LString EmptyRatingHeader => Data.caption;

    public EventLeaderboardAward? GetAward(int row) => AwardData.leaderboardAwards.At(row);

    public LString? GetLeaderboardHeader(int block) => AwardData.GetHeader(block);

    /// <summary>Returns how many ranks a player has gained. Negative if the player has lost ranks, and 0 if one of the ranks isn't known.</summary>
    public int RatingOffsetForPlayer(string? playerId)
    {
        if (Leaderboard is not { } now || PrevLeaderboard is not { } before)
            return 0;
        if (!now.TryGetPlayerRank(playerId, out int rank) || !before.TryGetPlayerRank(playerId, out int previousRank))
            return 0;
        return previousRank - rank;
    }

    public void SaveLeaderboard()
    {
        if (Progress is not { HasLeaderboard: true } progress || Leaderboard == null)
            return;
        var stored = Storage.Player();
        stored.leaderboardId = progress.Leaderboard;
        stored.leaderboard = Leaderboard;
    }

    /// <summary>Requests the current leaderboard. If the request fails, the previous leaderboard is kept.</summary>
    public async Task GetLeaderboard()
    {
        if (Progress is not { } progress)
        {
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
        // Players who haven't sent their name and picture to the server have no payload.
        foreach (var row in Leaderboard?.players ?? [])
            row.payload ??= row.playerId == Profile.current!.id ? TLEEventPromoProgress.GetPlayerInfo(Profile.current) : TLEEventPromoProgress.CreateFakeInfo();
    }

    /// <summary>The leaderboard that was stored last on this device. All events share the same storage.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class LeaderboardStorage
    {
        public string? leaderboardId;
        public TLE.TLELeaderboard? leaderboard;
    }

    sealed class Storage : LocalStorage.LocalStorageData<TLEEventPromoBehaviour, LeaderboardStorage>;
}
