using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>Animates what has changed since the player last saw the season: finished tasks give their points, and these complete stages.</summary>
/// <param name="page">The part of the screen that ignores clicks during the animations.</param>
public sealed class SeasonPassNews(SeasonPassScreen screen, CanvasGroup page)
{
    readonly InterruptibleAnimation _animation = new(page);

    /// <summary>The state that the player saw last, in which the screen opens. Null as soon as the changes since then are being animated.</summary>
    public SeasonPassScreen.ScreenData? LastSeen { get; set; }

    public bool IsRunning => _animation.IsRunning;

    /// <summary>Whether animations must stop, because the screen was destroyed or the game has restarted.</summary>
    bool IsGone => screen.IsDestroyed || Profile.current == null;

    /// <summary>Updates the open tab, and animates what is new in it. Then points at the award for which the screen was opened, if any.</summary>
    public async Task UpdateCurrentTab(SeasonPassProgress season)
    {
        var lastSeen = LastSeen;
        // If the player switches tabs during an animation, the other tab must show the current state.
        LastSeen = null;
        try
        {
            bool isInterrupted = await ShowNews(season, lastSeen);
            if (!isInterrupted && !IsGone && lastSeen?.arrowData is { } award)
                await screen.ShowReward(award.index, award.isGolden, withArrow: true);
        }
        catch
        {
            // The player may have missed the news, so the next update starts from the same state again.
            LastSeen ??= lastSeen;
            throw;
        }
    }

    /// <summary>Animates in the awards tab what the golden pass has unlocked. Called after the screen has sold the pass.</summary>
    /// <param name="before">The state before the purchase.</param>
    public Task ShowNewPass(SeasonPassProgress season, SeasonPassScreen.ScreenData before) =>
        Play(leaving => screen.RewardsTab.PlayUpdateAnimations(season, before, leaving));

    /// <summary>Interrupts the running animation, if any. The changes that it was showing count as seen.</summary>
    public void Skip() => _animation.Interrupt();

    /// <summary>Animates what is new in the open tab. If nothing is, only updates the tab.</summary>
    /// <param name="lastSeen">The state that the player saw last, or null if the changes since then were already animated.</param>
    /// <inheritdoc cref="Play"/>
    async Task<bool> ShowNews(SeasonPassProgress season, SeasonPassScreen.ScreenData? lastSeen)
    {
        if (screen.CurrentTab == screen.TasksTab && screen.TasksTab.CanFinishQuests(season))
            return await ShowFinishedTasks(season, lastSeen);
        if (screen.CurrentTab == screen.RewardsTab && lastSeen?.CanUpdateRewards(season) == true)
            return await ShowNewAwards(season, lastSeen);
        screen.CurrentTab.SetView(season, null, isTabUpdate: true);
        return false;
    }

    /// <summary>Completes finished tasks, and lets their points fly to the progress bar. If these complete stages, continues in the awards tab.</summary>
    /// <inheritdoc cref="ShowNews"/>
    async Task<bool> ShowFinishedTasks(SeasonPassProgress season, SeasonPassScreen.ScreenData? lastSeen)
    {
        var beforePoints = new SeasonPassScreen.ScreenData(season.HasGoldenPass, season.lastCompletedStage);
        await FinishReadyQuests();
        return await Play(async leaving =>
        {
            await screen.TasksTab.PlayFinishQuestsAnimation(season, leaving);
            await screen.ProgressBar.WaitComplete();
            if (leaving.IsCancellationRequested || IsGone || !beforePoints.CanUpdateRewards(season))
                return;
            screen.ChooseTab(SeasonPassScreen.TabType.Awards);
            // Earlier stages can be new to the player, too. If they last saw stage 2, and these points led from stage 3 to 4, both 3 and 4 are animated.
            await screen.RewardsTab.PlayUpdateAnimations(season, lastSeen ?? beforePoints, leaving);
        });
    }

    /// <summary>Animates new stages and a new golden pass in the awards tab. Finished tasks are completed first, because their points can add stages.</summary>
    /// <inheritdoc cref="Play"/>
    async Task<bool> ShowNewAwards(SeasonPassProgress season, SeasonPassScreen.ScreenData lastSeen)
    {
        if (season.CanCompleteAnyQuest)
            await FinishReadyQuests();
        // Points fly to the progress bar only in the tasks tab.
        screen.ProgressBar.SetView();
        return await Play(leaving => screen.RewardsTab.PlayUpdateAnimations(season, lastSeen, leaving));
    }

    /// <summary>Plays an animation. If the player interrupts it by switching tabs, shows the final state.</summary>
    /// <returns>Whether the player has interrupted the animation.</returns>
    async Task<bool> Play(Func<CancellationToken, Task> play)
    {
        bool isInterrupted = await _animation.Play(play);
        // The next animation may already be running.
        if (isInterrupted && !IsRunning && !IsGone && SeasonPass.InstanceReadonly.progress is { completed: false } season)
        {
            screen.ProgressBar.SetView();
            screen.CurrentTab.SetView(season, null, isTabUpdate: true);
        }
        return isInterrupted;
    }

    /// <summary>Asks the server to complete all finished tasks. The player then has their points, which the screen still has to animate.</summary>
    async Task FinishReadyQuests()
    {
        using var busy = screen.Lock();
        await new SeasonPass.FinishReadyQuests();
        GameSceneSeasonPass.Get()?.CheckAvailableRewardChanges();
    }
}
