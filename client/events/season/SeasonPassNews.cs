using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>Animates what has changed since the player last saw the season: finished tasks give their points, and these complete stages.</summary>
/// <param name="page">The part of the screen that ignores clicks during the animations.</param>
public sealed class SeasonPassNews(SeasonPassScreen screen, CanvasGroup page)
{
    readonly InterruptibleAnimation _animation = new(page);

    /// <summary>The state that the player saw last, and the award for which the screen was opened. Null as soon as the player has seen both.</summary>
    /// <remarks>Set when the screen opens. The tabs show this state until <see cref="UpdateCurrentTab"/> animates the changes since then.</remarks>
    public SeasonPassScreen.ScreenData? Before { get; set; }

    public bool IsRunning => _animation.IsRunning;

    /// <summary>Whether animations must stop, because the screen was destroyed or the game has restarted.</summary>
    bool IsGone => screen.IsDestroyed || Profile.current == null;

    /// <summary>Updates the open tab, and animates its news. Then points at the award for which the screen was opened, if any.</summary>
    public async Task UpdateCurrentTab(SeasonPassProgress season)
    {
        if (screen.Locked || IsRunning || ScreenController.Instance.Locked)
            return;
        if (screen.CurrentTab == screen.TasksTab && screen.TasksTab.CanFinishQuests(season))
            await ShowFinishedQuests(season);
        else if (screen.CurrentTab == screen.RewardsTab && Before is { } before && before.CanUpdateRewards(season))
            await ShowNewStages(season, before);
        else
            screen.CurrentTab.SetView(season, Before, isTabUpdate: true);
        // After Skip, Before is already null, so no arrow appears.
        var wanted = Before?.arrowData;
        Before = null;
        if (wanted != null && !IsGone)
            await screen.ShowReward(wanted.index, wanted.isGolden, withArrow: true);
    }

    /// <summary>Animates in the tab with the awards how a new golden pass unlocks them, and how new stages are completed.</summary>
    /// <remarks>The screen calls this itself after it has sold the pass. All other changes are animated by <see cref="UpdateCurrentTab"/>.</remarks>
    public Task ShowAwards(SeasonPassProgress season, SeasonPassScreen.ScreenData before) =>
        Play(leaving => screen.RewardsTab.PlayUpdateAnimations(season, before, leaving));

    /// <summary>Interrupts the running animation, if any. The changes that it was showing count as seen.</summary>
    public void Skip()
    {
        if (!IsRunning)
            return;
        Before = null;
        _animation.Interrupt();
    }

    /// <summary>Gives the player the points of finished tasks, and lets them fly to the progress bar. New stages follow in the awards tab.</summary>
    async Task ShowFinishedQuests(SeasonPassProgress season)
    {
        var beforeQuests = new SeasonPassScreen.ScreenData(season.HasGoldenPass, season.lastCompletedStage);
        await FinishReadyQuests();
        await Play(async leaving =>
        {
            await screen.TasksTab.PlayFinishQuestsAnimation(season, leaving);
            await screen.ProgressBar.WaitComplete();
            if (leaving.IsCancellationRequested || IsGone || !beforeQuests.CanUpdateRewards(season))
                return;
            // If the player saw an even earlier state last, the changes since then are animated, too.
            Before ??= beforeQuests;
            screen.ChooseTab(SeasonPassScreen.TabType.Awards);
            await screen.RewardsTab.PlayUpdateAnimations(season, Before, leaving);
        });
    }

    /// <summary>Animates the stages that were completed since the player last saw them.</summary>
    async Task ShowNewStages(SeasonPassProgress season, SeasonPassScreen.ScreenData before)
    {
        if (season.CanCompleteAnyQuest)
            await FinishReadyQuests();
        screen.ProgressBar.SetView();
        await ShowAwards(season, before);
    }

    /// <summary>Plays an animation. If the player interrupts it by switching tabs, shows the final state.</summary>
    async Task Play(Func<CancellationToken, Task> play)
    {
        bool isInterrupted = await _animation.Play(play);
        if (!isInterrupted || IsRunning || IsGone || SeasonPass.InstanceReadonly.progress is not { completed: false } season)
            return;
        screen.ProgressBar.SetView();
        screen.CurrentTab.SetView(season, null, isTabUpdate: true);
    }

    /// <summary>Asks the server to complete all finished tasks. The player then has their points, which the screen still has to animate.</summary>
    async Task FinishReadyQuests()
    {
        using var busy = screen.Lock();
        await new SeasonPass.FinishReadyQuests();
        GameSceneSeasonPass.Get()?.CheckAvailableRewardChanges();
    }
}
