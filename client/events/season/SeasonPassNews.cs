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

    /// <summary>Updates the open tab, and animates what is new in it. If this fails, the next change shows the news again.</summary>
    public async Task UpdateCurrentTab(SeasonPassProgress season)
    {
        var lastSeen = LastSeen;
        LastSeen = null;
        try
        {
            await ShowNews(season, lastSeen);
        }
        catch
        {
            LastSeen ??= lastSeen;
            throw;
        }
    }

    /// <summary>Animates in the awards tab how a new golden pass unlocks awards, and how new stages are completed.</summary>
    /// <remarks>The screen calls this itself after it has sold the pass. All other changes are animated by <see cref="UpdateCurrentTab"/>.</remarks>
    /// <returns>Whether the player has interrupted the animation.</returns>
    public Task<bool> ShowAwards(SeasonPassProgress season, SeasonPassScreen.ScreenData seen) =>
        Play(leaving => screen.RewardsTab.PlayUpdateAnimations(season, seen, leaving));

    /// <summary>Interrupts the running animation, if any. The changes that it was showing count as seen.</summary>
    public void Skip() => _animation.Interrupt();

    /// <summary>Shows the news of the open tab. Then points at the award for which the screen was opened, if any.</summary>
    async Task ShowNews(SeasonPassProgress season, SeasonPassScreen.ScreenData? lastSeen)
    {
        var before = new SeasonPassScreen.ScreenData(season.HasGoldenPass, season.lastCompletedStage);
        var seen = lastSeen ?? before;
        bool hasTaskNews = screen.CurrentTab == screen.TasksTab && screen.TasksTab.CanFinishQuests(season);
        bool hasAwardNews = screen.CurrentTab == screen.RewardsTab && seen.CanUpdateRewards(season);
        if (hasTaskNews || hasAwardNews && season.CanCompleteAnyQuest)
            await FinishReadyQuests();
        bool isInterrupted = false;
        if (hasTaskNews)
            isInterrupted = await Play(leaving => ShowFinishedTasks(season, before, seen, leaving));
        else if (hasAwardNews)
        {
            // Points fly to the progress bar only in the tasks tab.
            screen.ProgressBar.SetView();
            isInterrupted = await ShowAwards(season, seen);
        }
        else
            screen.CurrentTab.SetView(season, null, isTabUpdate: true);
        if (!isInterrupted && !IsGone && seen.arrowData is { } award)
            await screen.ShowReward(award.index, award.isGolden, withArrow: true);
    }

    /// <summary>Lets the points of finished tasks fly to the progress bar. If they have completed stages, continues in the awards tab.</summary>
    /// <param name="before">The state before the player got the points.</param>
    /// <param name="seen">The state that the player saw last. It can be even earlier.</param>
    async Task ShowFinishedTasks(
        SeasonPassProgress season, SeasonPassScreen.ScreenData before, SeasonPassScreen.ScreenData seen, CancellationToken leaving)
    {
        await screen.TasksTab.PlayFinishQuestsAnimation(season, leaving);
        await screen.ProgressBar.WaitComplete();
        if (leaving.IsCancellationRequested || IsGone || !before.CanUpdateRewards(season))
            return;
        screen.ChooseTab(SeasonPassScreen.TabType.Awards);
        await screen.RewardsTab.PlayUpdateAnimations(season, seen, leaving);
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
