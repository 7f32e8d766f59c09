using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>Animates what has changed since the player last saw the season: finished tasks give their points, and these complete stages.</summary>
/// <param name="page">The part of the screen that ignores clicks during the animations.</param>
public sealed class SeasonPassNews(SeasonPassScreen screen, CanvasGroup page)
{
    readonly InterruptibleAnimation _animation = new(page);

    /// <summary>The state that the player saw last. Null as soon as the changes since then are being animated.</summary>
    public SeasonPassScreen.ScreenData? LastSeen { get; set; }

    public bool IsRunning => _animation.IsRunning;

    /// <summary>Whether animations must stop, because the screen was destroyed or the game has restarted.</summary>
    bool IsGone => screen.IsDestroyed || Profile.current == null;

    /// <summary>Updates the open tab, and animates what is new in it. Then points at the award for which the screen was opened, if any.</summary>
    public async Task UpdateCurrentTab(SeasonPassProgress season)
    {
        var before = LastSeen;
        LastSeen = null;
        try
        {
            bool isInterrupted = false;
            if (screen.CurrentTab == screen.TasksTab && screen.TasksTab.CanFinishQuests(season))
                isInterrupted = await ShowFinishedQuests(season, before);
            else if (screen.CurrentTab == screen.RewardsTab && before?.CanUpdateRewards(season) == true)
                isInterrupted = await ShowNewStages(season, before);
            else
                screen.CurrentTab.SetView(season, null, isTabUpdate: true);
            if (!isInterrupted && !IsGone && before?.arrowData is { } award)
                await screen.ShowReward(award.index, award.isGolden, withArrow: true);
        }
        catch
        {
            // The request for finished tasks has failed. The next change shows the news again.
            LastSeen ??= before;
            throw;
        }
    }

    /// <summary>Animates in the tab with the awards how a new golden pass unlocks them, and how new stages are completed.</summary>
    /// <remarks>The screen calls this itself after it has sold the pass. All other changes are animated by <see cref="UpdateCurrentTab"/>.</remarks>
    /// <inheritdoc cref="Play"/>
    public Task<bool> ShowAwards(SeasonPassProgress season, SeasonPassScreen.ScreenData before) =>
        Play(leaving => screen.RewardsTab.PlayUpdateAnimations(season, before, leaving));

    /// <summary>Interrupts the running animation, if any. The changes that it was showing count as seen.</summary>
    public void Skip() => _animation.Interrupt();

    /// <summary>Gives the player the points of finished tasks, and lets them fly to the progress bar. New stages follow in the awards tab.</summary>
    /// <inheritdoc cref="Play"/>
    async Task<bool> ShowFinishedQuests(SeasonPassProgress season, SeasonPassScreen.ScreenData? before)
    {
        var beforeQuests = new SeasonPassScreen.ScreenData(season.HasGoldenPass, season.lastCompletedStage);
        await FinishReadyQuests();
        return await Play(async leaving =>
        {
            await screen.TasksTab.PlayFinishQuestsAnimation(season, leaving);
            await screen.ProgressBar.WaitComplete();
            if (leaving.IsCancellationRequested || IsGone || !beforeQuests.CanUpdateRewards(season))
                return;
            screen.ChooseTab(SeasonPassScreen.TabType.Awards);
            // If the player saw an even earlier state last, the changes since then are animated, too.
            await screen.RewardsTab.PlayUpdateAnimations(season, before ?? beforeQuests, leaving);
        });
    }

    /// <summary>Animates the stages that were completed since the player last saw them.</summary>
    /// <inheritdoc cref="Play"/>
    async Task<bool> ShowNewStages(SeasonPassProgress season, SeasonPassScreen.ScreenData before)
    {
        // The points of finished tasks may complete further stages. In this tab, they don't fly to the progress bar.
        if (season.CanCompleteAnyQuest)
            await FinishReadyQuests();
        screen.ProgressBar.SetView();
        return await ShowAwards(season, before);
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
