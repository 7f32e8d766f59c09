using Corvane.Events;

namespace Corvane.Gui.Events;

// Animates what has changed since the player last saw the season: finished tasks, new stages and a new golden pass. The player can interrupt this by switching
// tabs or closing the screen. The changes then count as seen.
public sealed partial class SeasonPassScreen
{
    /// <summary>Called when the screen becomes the top one, and while it is, when the season or a quest changes.</summary>
    void OnChange()
    {
        if (Season is not { completed: false } season)
            return;
        Ticket.SetView(season);
        // During a request, an animation or a lock of all screens, the open tab stays as it is. Its end or the next call of this method updates the tab.
        bool isBusy = Locked || IsWatched || ScreenController.Instance.Locked;
        if (!isBusy)
            UpdateCurrentTab(season).Forget();
    }

    /// <summary>Updates the open tab, and animates what is new in it. Then points at the award for which the screen was opened, if any.</summary>
    async Task UpdateCurrentTab(SeasonPassProgress season)
    {
        // Clears _lastSeen, so that tabs that are opened from now on show the current state, not the one that the player saw last.
        var lastSeen = Utils.Take(ref _lastSeen);
        try
        {
            bool isComplete = await ShowChanges(season, lastSeen ?? new(season));
            if (isComplete && lastSeen?.arrowData is { } award)
                await ShowReward(award.index, award.isGolden, withArrow: true);
        }
        catch
        {
            // The player may have missed the changes, so the next update shows them again.
            _lastSeen ??= lastSeen;
            throw;
        }
    }

    /// <returns>False if the player has interrupted the animation.</returns>
    async Task<bool> ShowChanges(SeasonPassProgress season, ScreenData lastSeen)
    {
        if (CurrentTab == TasksTab && TasksTab.CanFinishQuests(season))
            return await ShowFinishedTasks(season, lastSeen);
        if (CurrentTab == RewardsTab && lastSeen.CanUpdateRewards(season))
            return await ShowNewAwards(season, lastSeen);
        // Nothing is new in this tab.
        CurrentTab.SetView(season, screenData: null, isTabUpdate: true);
        return true;
    }

    /// <summary>Lets the points of finished tasks fly to the progress bar. If they complete stages, opens the awards tab and animates these.</summary>
    async Task<bool> ShowFinishedTasks(SeasonPassProgress season, ScreenData lastSeen)
    {
        var beforePoints = new ScreenData(season);
        await FinishReadyQuests();
        return await _animation.Play(async leaving =>
        {
            await TasksTab.PlayFinishQuestsAnimation(season, leaving);
            await ProgressBar.WaitComplete();
            // The player may have left the tab or the game, or the points complete no stage.
            if (TasksTab.IsLeft(leaving) || !beforePoints.CanUpdateRewards(season))
                return;
            ChooseTab(RewardsTab);
            // Starts from lastSeen, because the player may not have seen earlier stages, either.
            await RewardsTab.PlayUpdateAnimations(season, lastSeen, leaving);
        });
    }

    /// <summary>Animates new stages and a new golden pass in the awards tab. The points of finished tasks can complete further stages.</summary>
    async Task<bool> ShowNewAwards(SeasonPassProgress season, ScreenData lastSeen)
    {
        if (season.CanCompleteAnyQuest)
            await FinishReadyQuests();
        // Points fly to the progress bar only in the tasks tab.
        ProgressBar.SetView();
        return await _animation.Play(leaving => RewardsTab.PlayUpdateAnimations(season, lastSeen, leaving));
    }

    /// <summary>Asks the server to complete all finished tasks. The player then has their points, which the screen still has to animate.</summary>
    async Task FinishReadyQuests()
    {
        using var busy = Lock();
        await new SeasonPass.FinishReadyQuests();
        GameSceneSeasonPass.Get()?.CheckAvailableRewardChanges();
    }
}
