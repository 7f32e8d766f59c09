using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.Events;

// The end of the event, when the final ranks earn awards:
// 1. When the time is up, NeedFinalize becomes true if the player is on a leaderboard. As soon as the player isn't busy, CheckPromoFinish is called.
// 2. It calls FinalizeEvent, which determines the results, ends the event and adds an icon to the HUD that opens the final leaderboard.
// 3. If the service for leaderboards doesn't respond, NeedFinalize stays true. The next attempt is possible after RetryTime.
public abstract partial class TLEEventPromoBehaviour
{
    static readonly Duration RetryTime = Duration.Minutes(1);

    Timestamp _nextTry;

    public override bool NeedFinalize => Progress is { NeedSummarize: true };

    /// <summary>Shows the results and ends the event if its time is up. Returns null if there is nothing to do now.</summary>
    public override Task? CheckPromoFinish()
    {
        bool mustWait = NeedFinalize && !_nextTry.Passed;
        return mustWait ? null : base.CheckPromoFinish();
    }

    protected override async Task FinalizeEvent()
    {
        // An earlier call is still determining the results, and will add the icon.
        if (CompleteLock.Locked)
            return;
        _nextTry = Timestamp.Now + RetryTime;
        await base.FinalizeEvent();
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
        // Ranks start at 0, but the text counts places from 1.
        var description = LeaderboardAwardData.EventLeaderboardAwardDesc[response.Rank + 1];
        return await ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(response.Awards!, Host, Data.caption, description: description));
    }
}
