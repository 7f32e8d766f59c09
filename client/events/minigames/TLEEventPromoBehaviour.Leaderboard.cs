using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.Events;

// The leaderboard, and the end of the event, when the final ranks earn awards. To show how ranks have changed since the player last saw them, the
// leaderboard is stored on this device: when it is shown, before a new one is loaded, and at the end of the event.
public abstract partial class TLEEventPromoBehaviour
{
    /// <summary>The time before the results are requested again, if an attempt has failed.</summary>
    static readonly Duration RetryTime = Duration.Minutes(1);

    /// <summary>The earliest time for the next attempt. Set before each attempt, because it may fail.</summary>
    Timestamp _nextTry;

    /// <summary>The leaderboard that <see cref="GetLeaderboard"/> has loaded last. Null before that, or if it has no players.</summary>
    public TLE.TLELeaderboard? Leaderboard { get; private set; }

    /// <summary>The stored state of <see cref="Leaderboard"/>, from which changes of rank are computed. Null if none is stored.</summary>
    public TLE.TLELeaderboard? PrevLeaderboard =>
        Leaderboard != null && Storage.Player() is { } stored && stored.leaderboardId == Leaderboard.leaderboardId ? stored.leaderboard : null;

    public override bool NeedFinalize => Progress is { NeedSummarize: true };

    public bool HasLeaderboard => Progress is { HasLeaderboard: true };

    /// <summary>The title of the leaderboard until there are final results.</summary>
    public virtual LString EmptyRatingHeader => Data.caption;

    /// <summary>Returns how many ranks a player has gained. Negative if the player has lost ranks, and 0 if one of the ranks isn't known.</summary>
    public int RatingOffsetForPlayer(string? playerId) =>
        Leaderboard is { } now && PrevLeaderboard is { } before
        && now.TryGetPlayerRank(playerId, out int rank) && before.TryGetPlayerRank(playerId, out int previousRank) ? previousRank - rank : 0;

    /// <summary>Stores the leaderboard, as the state with which <see cref="RatingOffsetForPlayer"/> compares the next one.</summary>
    public void SaveLeaderboard()
    {
        if (Progress is not { HasLeaderboard: true } progress || Leaderboard == null)
            return;
        var stored = Storage.Player();
        stored.leaderboardId = progress.Leaderboard;
        stored.leaderboard = Leaderboard;
    }

    /// <summary>Stores the current <see cref="Leaderboard"/>, and then loads a new one from the server. If that fails, the current one is kept.</summary>
    public async Task GetLeaderboard()
    {
        if (Progress is not { } progress)
        {
            // The event is gone from the profile, so nothing can be loaded any more. Only the stored state remains.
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

    /// <inheritdoc/>
    /// <remarks>After a failed attempt to determine the results, returns null until the next one is due.</remarks>
    public override Task? CheckPromoFinish() => NeedFinalize && !_nextTry.Passed ? null : base.CheckPromoFinish();

    /// <summary>Determines the results and ends the event. Then adds an icon to the main screen that opens the final leaderboard.</summary>
    protected override async Task FinalizeEvent()
    {
        // An earlier call is still running.
        if (CompleteLock)
            return;
        _nextTry = Timestamp.Now + RetryTime;
        await base.FinalizeEvent();
        if (!NeedFinalize)
            PromoSystem.SetPickedEventIcon(new SummaryPromoIconMediator(Data, Leaderboard));
    }

    /// <summary>Loads the final leaderboard, and asks the server for the awards that the player gets for the rank.</summary>
    protected override async Task<UIScreen?> FinalizeEventInternal()
    {
        await GetLeaderboard();
        SaveLeaderboard();
        var response = await new Promotions.SummarizeEvent { data = Data };
        if (!SharedUtils.IsAnyExists(response.Awards))
            return null;
        // The winner has rank 0.
        var description = LeaderboardAwardData.EventLeaderboardAwardDesc[response.Rank + 1];
        return await ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(response.Awards!, Host, Data.caption, description: description));
    }

    /// <summary>Fills in names and pictures that players haven't sent to the server: the player's own, and "Unknown Player" for all others.</summary>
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
