using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>Animates in the season's screen what has changed since the player last saw it: finished tasks, new stages and a new golden pass.</summary>
/// <remarks>The player can interrupt the animations by switching tabs or closing the screen. The changes then count as seen.</remarks>
/// <param name="page">The part of the screen that ignores clicks during the animations.</param>
public sealed class SeasonPassNews(SeasonPassScreen screen, CanvasGroup page)
{
    readonly InterruptibleAnimation _animation = new(page);

    /// <summary>The state that the player saw last. Null as soon as the changes since then are being animated.</summary>
    /// <remarks>Tabs open in this state, or in the current one if it is null.</remarks>
    public SeasonPassScreen.ScreenData? LastSeen { get; set; }

    public bool IsRunning => _animation.IsRunning;

    /// <summary>Updates the open tab, and animates what is new in it. Then points at the award for which the screen was opened, if any.</summary>
    public async Task UpdateCurrentTab(SeasonPassProgress season)
    {
        var lastSeen = LastSeen;
        LastSeen = null;
        try
        {
            bool isComplete = await ShowChanges(season, lastSeen ?? new(season));
            if (isComplete && lastSeen?.arrowData is { } award)
                await screen.ShowReward(award.index, award.isGolden, withArrow: true);
        }
        catch
        {
            // The player may have missed the changes, so the next update shows them again.
            LastSeen ??= lastSeen;
            throw;
        }
    }

    /// <summary>Animates new stages and a new golden pass in the awards tab, which must be open. Starts from the state that the player saw last.</summary>
    /// <returns>False if the player has interrupted the animation.</returns>
    public Task<bool> ShowNewAwards(SeasonPassProgress season, SeasonPassScreen.ScreenData lastSeen) =>
        Play(leaving => screen.RewardsTab.PlayUpdateAnimations(season, lastSeen, leaving));

    /// <summary>Interrupts the running animation, if any.</summary>
    public void Skip() => _animation.Interrupt();

    /// <summary>Animates what is new in the open tab. If nothing is, only updates the tab.</summary>
    /// <returns>False if the player has interrupted the animation.</returns>
    async Task<bool> ShowChanges(SeasonPassProgress season, SeasonPassScreen.ScreenData lastSeen)
    {
        if (screen.CurrentTab == screen.TasksTab && screen.TasksTab.CanFinishQuests(season))
            return await ShowFinishedTasks(season, lastSeen);
        if (screen.CurrentTab == screen.RewardsTab && lastSeen.CanUpdateRewards(season))
        {
            // The points of finished tasks can complete further stages.
            if (season.CanCompleteAnyQuest)
                await FinishReadyQuests();
            // Points fly to the progress bar only in the tasks tab.
            screen.ProgressBar.SetView();
            return await ShowNewAwards(season, lastSeen);
        }
        screen.CurrentTab.SetView(season, null, isTabUpdate: true);
        return true;
    }

    /// <summary>Lets the points of finished tasks fly to the progress bar. If they complete stages, opens the awards tab and animates these.</summary>
    /// <returns>False if the player has interrupted the animation.</returns>
    async Task<bool> ShowFinishedTasks(SeasonPassProgress season, SeasonPassScreen.ScreenData lastSeen)
    {
        var beforePoints = new SeasonPassScreen.ScreenData(season);
        await FinishReadyQuests();
        return await Play(async leaving =>
        {
            await screen.TasksTab.PlayFinishQuestsAnimation(season, leaving);
            await screen.ProgressBar.WaitComplete();
            if (screen.TasksTab.IsLeft(leaving) || !beforePoints.CanUpdateRewards(season))
                return;
            screen.ChooseTab(SeasonPassScreen.TabType.Awards);
            // Starts from lastSeen, because the player may not have seen earlier stages, either.
            await screen.RewardsTab.PlayUpdateAnimations(season, lastSeen, leaving);
        });
    }

    /// <summary>Asks the server to complete all finished tasks. The player then has their points, which the screen still has to animate.</summary>
    async Task FinishReadyQuests()
    {
        using var busy = screen.Lock();
        await new SeasonPass.FinishReadyQuests();
        GameSceneSeasonPass.Get()?.CheckAvailableRewardChanges();
    }

    /// <summary>Plays an animation. If the player interrupts it, shows the current state instead.</summary>
    /// <returns>False if the player has interrupted the animation or left the game.</returns>
    async Task<bool> Play(Func<CancellationToken, Task> play)
    {
        bool isInterrupted = await _animation.Play(play);
        if (screen.IsDestroyed || Profile.current == null)
            return false;
        // If the next animation is already running, it shows the current state itself.
        if (isInterrupted && !IsRunning && SeasonPass.InstanceReadonly.progress is { completed: false } season)
        {
            screen.ProgressBar.SetView();
            screen.CurrentTab.SetView(season, null, isTabUpdate: true);
        }
        return !isInterrupted;
    }
}
