using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Events;

// The end of a season: gives the player the remaining awards, shows them, and offers the golden pass for the last time.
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
        await End(new SeasonPass.GetFinalAwards());
        await ShowEndScreen();
        await TryToStart();
    }

    /// <summary>Ends the season. The player gets the remaining awards later: after a click on the season's button, or when the farm is next loaded.</summary>
    async Task OnTimeEnds()
    {
        if (!_changing.Locked && Module is { IsActiveNotCompleted: true, CanBeCompleted: true })
            await End(new SeasonPass.CompleteProgress());
    }

    /// <summary>Sends a request that ends the season, and stores its rewards to be shown later. Waits for a running purchase first.</summary>
    async Task End(Module<SeasonPass>.Request<Inventory.RewardsResponse> request)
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
        // A season can end with two requests: the first one without awards, a later one that gives them. Only the later one shows the end to the player.
        bool givesAwards = request is not SeasonPass.CompleteProgress { getAwards: false };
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
        IReadOnlyList<ItemStack> goldenAwards = [];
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
