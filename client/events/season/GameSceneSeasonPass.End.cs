using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Events;

// The end of a season, in this order:
// 1. OnTimeEnds completes the season when its time is over. The player can't earn any more points.
// 2. FinishWithNotify gives the player the remaining awards: at once if the season's screen is open, otherwise for example after a click on the season's
//    button. If the farm is loaded before that, Init does it.
// 3. ShowEndScreen shows these awards, offers the golden pass for the last time, and finishes the season on the server.
public sealed partial class GameSceneSeasonPass
{
    /// <summary>Locked while the screens about a season's end open one by one. A click on the season's button in between doesn't open them again.</summary>
    readonly NestedLock _showingEnd = new();

    /// <summary>Raised when a season has ended and the player has received the remaining awards.</summary>
    /// <param name="storagePerkReceived">Whether a perk of the season had enlarged the barn.</param>
    public readonly record struct Finished(bool storagePerkReceived) : EventManager.IEvent;

    /// <summary>A season that has ended, and the rewards that the player got at its end.</summary>
    public sealed record FinishedSeasonPassData(IReadOnlyList<ItemStack> receivedRewards, SeasonPassData data);

    /// <summary>The season whose end the player hasn't seen yet, or null.</summary>
    public FinishedSeasonPassData? FinishedData { get; private set; }

    /// <summary>Whether the ended season can still give its final awards. False after a restart, because a new instance of this class gives them.</summary>
    bool IsUnfinished => !IsDestroyed && Module.CanReceiveFinalAwards;

    /// <summary>Gives the player the remaining awards of a season that has ended, and shows them.</summary>
    public async Task FinishWithNotify()
    {
        if (_changing.Locked || _showingEnd.Locked || !Module.CanReceiveFinalAwards)
            return;
        await End(givesAwards: true);
        await ShowEndScreen();
        await TryToStart();
    }

    /// <summary>Ends the season without giving the remaining awards yet.</summary>
    async Task OnTimeEnds()
    {
        if (!_changing.Locked && Module is { IsActiveNotCompleted: true, CanBeCompleted: true })
            await End(givesAwards: false);
    }

    /// <summary>Completes the season if that hasn't happened yet, and stores the rewards to be shown later. Waits for a running purchase first.</summary>
    /// <param name="givesAwards">Whether the player gets the remaining awards now. Only then the player is shown the end of the season.</param>
    async Task End(bool givesAwards)
    {
        Module<SeasonPass>.Request<Inventory.RewardsResponse> request =
            Module.CanReceiveFinalAwards ? new SeasonPass.GetFinalAwards() : new SeasonPass.CompleteProgress { getAwards = givesAwards };
        foreach (var controller in _controllers)
            controller.Finish();
        ProgressWidgets.Instance?.ClearWidgetsOfType<SeasonPassQuestWidgetData>();
        using var busy = _changing.Lock();
        await IAPManager.Instance.WaitForPurchase();
        // The game may have restarted while the store was busy.
        if (IsDestroyed || Module.progress is not { } season)
            return;
        // The end of the season removes its tasks. Finished ones must give their points first, because these may complete further stages.
        if (season.CanCompleteAnyQuest)
            await new SeasonPass.FinishReadyQuests();
        bool mustShowEnd = givesAwards && !season.awardsRecieved;
        bool storagePerkReceived = season.IsPerkReceived(PerkType.StorageLimit);
        var response = await request;
        var rewards = response.rewards ?? [];
        if (mustShowEnd || rewards.Count > 0)
            FinishedData = new(rewards, season.data);
        if (givesAwards)
            EventManager.Instance.Dispatch(new Finished(storagePerkReceived));
    }

    /// <summary>Shows the rewards of the ended season. Then offers the golden pass for the last time if the player doesn't have it.</summary>
    async Task ShowEndScreen()
    {
        if (_showingEnd.Locked || FinishedData is not { } finished)
            return;
        using var showing = _showingEnd.Lock();
        using var quiet = AutoScreenSystem.Lock();
        using var undisturbed = TutorialSystem.Lock();
        var end = await ScreenController.Screen<SeasonPassEndScreen>().Show(finished.receivedRewards);
        FinishedData = null;
        await end;
        // The server keeps the season only if the player can still get awards by buying the golden pass. Otherwise, nothing is left to do.
        if (!IsUnfinished)
            return;
        var goldenAwards = await OfferGoldenPass();
        if (goldenAwards == null)
            return;
        await IAPManager.Instance.WaitForPurchase();
        if (!IsUnfinished)
            return;
        await new SeasonPass.Finish();
        if (WorldController.Instance is { } world)
            DropSystem.Drop(goldenAwards, world.CameraController.WorldFocus);
    }

    /// <summary>Offers the golden pass for the last time, unless the player has it.</summary>
    /// <returns>The golden awards that the player has bought with it. Null if the season can't give them any more.</returns>
    async Task<IReadOnlyList<ItemStack>?> OfferGoldenPass()
    {
        if (Module.progress!.HasGoldenPass)
            return [];
        await DropSystem.WaitComplete();
        if (!IsUnfinished)
            return null;
        var lastChance = await ScreenController.Screen<SeasonPassGoldLastChanceScreen>().Show();
        await lastChance;
        return lastChance.TakenAwards;
    }
}
