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
// 3. ShowEndScreen shows these awards. GiveLastChance then offers the golden pass for the last time, and finishes the season on the server.
// Two locks keep clicks and timers from starting a step again while it is running: _changing during the requests, _showingEnd while the screens open.
public sealed partial class GameSceneSeasonPass
{
    /// <summary>Locked until the player has closed all screens about the season's end. They open one by one, with pauses between them.</summary>
    readonly NestedLock _showingEnd = new();

    /// <summary>Raised when a season has ended and the player has received the remaining awards.</summary>
    /// <param name="storagePerkReceived">Whether a perk of the season had enlarged the barn.</param>
    public readonly record struct Finished(bool storagePerkReceived) : EventManager.IEvent;

    /// <summary>A season that has ended, and the rewards that the player got at its end.</summary>
    public sealed record FinishedSeasonPassData(IReadOnlyList<ItemStack> receivedRewards, SeasonPassData data);

    /// <summary>The season whose end the player hasn't seen yet, or null.</summary>
    public FinishedSeasonPassData? FinishedData { get; private set; }

    /// <summary>Whether the ended season can still give awards. False after a restart of the game, because a new instance of this class gives them.</summary>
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

    /// <summary>Completes the season if that hasn't happened yet, and sets <see cref="FinishedData"/> if the player must see its end.</summary>
    /// <param name="givesAwards">Whether the player gets the remaining awards now. Otherwise, the end isn't shown yet.</param>
    async Task End(bool givesAwards)
    {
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
        // The request below can change both values.
        bool isFirstTime = !season.awardsRecieved;
        bool storagePerkReceived = season.IsPerkReceived(PerkType.StorageLimit);
        Module<SeasonPass>.Request<Inventory.RewardsResponse> request =
            season.completed ? new SeasonPass.GetFinalAwards() : new SeasonPass.CompleteProgress { getAwards = givesAwards };
        var response = await request;
        var rewards = response.rewards ?? [];
        // The first time, the end is shown even without rewards. After a restart during the last chance, only new rewards are a reason to show it again.
        if (givesAwards && isFirstTime || rewards.Count > 0)
            FinishedData = new(rewards, season.data);
        if (givesAwards)
            EventManager.Instance.Dispatch(new Finished(storagePerkReceived));
    }

    /// <summary>Shows the rewards of the ended season, and then the last chance to buy the golden pass, if there is one.</summary>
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
        if (IsUnfinished)
            await GiveLastChance();
    }

    /// <summary>Offers the golden pass for the last time. Then closes the season, which gives the golden awards if the player has the pass now.</summary>
    async Task GiveLastChance()
    {
        IReadOnlyList<ItemStack> goldenAwards = [];
        // A purchase that the store has confirmed late may already have brought the pass.
        if (!Module.progress!.HasGoldenPass)
        {
            await DropSystem.WaitComplete();
            if (!IsUnfinished)
                return;
            var lastChance = await ScreenController.Screen<SeasonPassGoldLastChanceScreen>().Show();
            await lastChance;
            goldenAwards = lastChance.TakenAwards;
        }
        await IAPManager.Instance.WaitForPurchase();
        if (!IsUnfinished)
            return;
        await new SeasonPass.Finish();
        if (WorldController.Instance is { } world)
            DropSystem.Drop(goldenAwards, world.CameraController.WorldFocus);
    }
}
