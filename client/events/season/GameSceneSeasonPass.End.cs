using Corvane.Gui.Shell;
using Corvane.Services;

namespace Corvane.Events;

// Ends a season in two steps:
// 1. OnTimeEnds completes the season when its time is over. The player can't earn any more points.
// 2. GiveFinalAwards gives the player the remaining awards: at once if the season's screen is open, otherwise for example after a click on the season's
//    button, or when the farm is loaded the next time. GameSceneSeasonPass.EndScreens.cs then shows these awards.
// During both steps, _changing is locked, so that clicks and timers can't start another one.
public sealed partial class GameSceneSeasonPass
{
    /// <summary>Raised when a season has ended and the player has received the remaining awards.</summary>
    /// <param name="storagePerkReceived">Whether a perk of the season had enlarged the barn.</param>
    public readonly record struct Finished(bool storagePerkReceived) : EventManager.IEvent;

    /// <summary>Gives the player the remaining awards of a completed season, shows them, and starts the next season.</summary>
    public async Task FinishWithNotify()
    {
        bool isBusy = _changing.Locked || _showingEnd.Locked;
        if (isBusy || !Module.CanReceiveFinalAwards)
            return;
        await GiveFinalAwards();
        await ShowEndScreen();
        await TryToStart();
    }

    async Task OnTimeEnds()
    {
        if (_changing.Locked || Module is not { IsActiveNotCompleted: true, CanBeCompleted: true })
            return;
        using var busy = _changing.Lock();
        var season = await PrepareEnd();
        if (season != null)
            await new SeasonPass.CompleteProgress { getAwards = false };
    }

    /// <summary>Gives the player the remaining awards. Must not be called while <see cref="_changing"/> is locked.</summary>
    async Task GiveFinalAwards()
    {
        using var busy = _changing.Lock();
        var season = await PrepareEnd();
        if (season == null)
            return;
        // The request below can change both values.
        bool isFirstTime = !season.awardsRecieved;
        bool storagePerkReceived = season.IsPerkReceived(PerkType.StorageLimit);
        // If the season ended while the farm wasn't loaded, it must also be completed.
        var response = season.completed ? await new SeasonPass.GetFinalAwards() : await new SeasonPass.CompleteProgress { getAwards = true };
        var rewards = response.rewards ?? [];
        // The first time, the end is shown even without rewards. After a restart during the last chance, only new rewards are a reason to show it again.
        if (isFirstTime || rewards.Count > 0)
            FinishedData = new(rewards, season.data);
        EventManager.Instance.Dispatch(new Finished(storagePerkReceived));
    }

    /// <summary>Stops the season's services. Then waits for a running purchase, and gives the player the points of finished tasks.</summary>
    /// <returns>The season, or null if the game has restarted in the meantime.</returns>
    async Task<SeasonPassProgress?> PrepareEnd()
    {
        foreach (var controller in _controllers)
            controller.Finish();
        ProgressWidgets.Instance?.ClearWidgetsOfType<SeasonPassQuestWidgetData>();
        await IAPManager.Instance.WaitForPurchase();
        if (IsDestroyed || Module.progress is not { } season)
            return null;
        // The end of the season removes its tasks. The points of finished ones may complete further stages, so they must come first.
        if (season.CanCompleteAnyQuest)
            await new SeasonPass.FinishReadyQuests();
        return season;
    }
}
