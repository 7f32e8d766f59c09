using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.Events;

// The end of the event, when the final ranks earn awards. ScheduledEventPromoBehavior.Results.cs says when these members are called.
public abstract partial class TLEEventPromoBehaviour
{
    /// <summary>The time before the results are requested again, if an attempt has failed.</summary>
    static readonly Duration RetryTime = Duration.Minutes(1);

    /// <summary>The earliest time for the next attempt. Set before each attempt, because it may fail.</summary>
    Timestamp _nextTry;

    public override bool NeedFinalize => Progress is { NeedSummarize: true };

    /// <summary>Ends the event if its time is up. Returns null if there is nothing to do, or after a failed attempt until the next one is due.</summary>
    public override Task? CheckPromoFinish() => NeedFinalize && !_nextTry.Passed ? null : base.CheckPromoFinish();

    /// <summary>Determines the results and ends the event. Then adds an icon to the main screen that opens the final leaderboard.</summary>
    protected override async Task FinalizeEvent()
    {
        // An earlier call is still running.
        if (CompleteLock)
            return;
        _nextTry = Timestamp.Now + RetryTime;
        await base.FinalizeEvent();
        // NeedFinalize is still true if the service for leaderboards hasn't responded. Then the next attempt adds the icon.
        if (!NeedFinalize)
            PromoSystem.SetPickedEventIcon(new SummaryPromoIconMediator(Data, Leaderboard));
    }

    /// <summary>Stores the final leaderboard, or the last known one if loading fails. Then asks the server for the awards for the player's rank.</summary>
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
}
