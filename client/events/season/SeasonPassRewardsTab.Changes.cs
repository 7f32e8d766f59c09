namespace Corvane.Gui.Events;

// Animates new stages and a new golden pass. SeasonPassRewardsTab.cs has the list of stages.
public sealed partial class SeasonPassRewardsTab
{
    /// <summary>How long the list takes to scroll from one stage to the next, in seconds.</summary>
    const float WayTime = .3f;

    /// <summary>The maximum number of new stages at which the lamplighter stops. If there are more, the lamplighter goes directly to the last one.</summary>
    const int MostStops = 3;

    /// <summary>Animates the changes since the player last saw the stages: unlocks the golden awards if the pass is new, then completes new stages.</summary>
    /// <param name="screenData">The state that the player saw last.</param>
    /// <param name="leaving">Cancelled when the player switches to another tab or closes the screen. The animations then end early.</param>
    public async Task PlayUpdateAnimations(SeasonPassProgress progress, SeasonPassScreen.ScreenData screenData, CancellationToken leaving)
    {
        // This also hides the arrows to available awards. If the player leaves, they stay hidden until the next call of SetView.
        SetView(progress, screenData, isTabUpdate: true);
        if (!screenData.LastHasPass && progress.HasGoldenPass)
            await PlayUnlockGold(screenData.LastCompletedStage, leaving);
        if (screenData.LastCompletedStage < progress.lastCompletedStage && !IsLeft(leaving))
            await PlayStageChange(progress, screenData.LastCompletedStage, leaving);
        if (IsLeft(leaving))
            return;
        Owner.UpdateStand();
        HideAwardTip = false;
    }

    /// <summary>Unlocks all golden awards. Those of new stages become available only when <see cref="PlayStageChange"/> completes these stages.</summary>
    /// <param name="fromStage">The last completed stage that the player saw, or -1 if there was none.</param>
    async Task PlayUnlockGold(int fromStage, CancellationToken leaving)
    {
        await Wait.RealSeconds(.5f);
        if (!IsLeft(leaving))
            await Task.WhenAll([.. _list.Elements.Select((view, stage) => view.PlayUnlockGold(stage <= fromStage))]);
    }

    /// <summary>Completes new stages one after another. The lamplighter, who marks the current stage, follows.</summary>
    /// <inheritdoc cref="PlayUnlockGold"/>
    async Task PlayStageChange(SeasonPassProgress progress, int fromStage, CancellationToken leaving)
    {
        int last = progress.lastCompletedStage;
        int firstStop = last - fromStage > MostStops ? last : fromStage + 1;
        await Wait.RealSeconds(.5f);
        for (int stage = fromStage + 1; stage <= last && !IsLeft(leaving); stage++)
        {
            await ScrollToNext(stage);
            if (IsLeft(leaving))
                return;
            if (stage < firstStop)
                _list.GetElement(stage).PlayCompleted().Forget();
            else
                await CompleteAtStop(stage, lamplighterAt: stage == firstStop ? fromStage : stage - 1, leaving);
        }
        // Lights the way to the next stage as far as the player's points reach.
        if (!IsLeft(leaving) && !progress.IsLastStage)
            await _list.GetElement(last).PlayProgress(StageAwardData.GetAll(progress)[last].progress, WayTime);
    }

    /// <summary>Scrolls to a stage, and lights the whole way there from the stage before it.</summary>
    Task ScrollToNext(int stage) => Task.WhenAll(
        GUIUtils.CenterScrollOnAsync(_scrollRect, _list.GetElement(stage).Rect, WayTime),
        GetStage(stage - 1)?.PlayProgress(1, WayTime) ?? Task.CompletedTask);

    /// <summary>Completes a stage, and then moves the lamplighter there.</summary>
    /// <param name="lamplighterAt">The stage at which the lamplighter stands now, or -1 if no stage is marked yet.</param>
    async Task CompleteAtStop(int stage, int lamplighterAt, CancellationToken leaving)
    {
        var previous = GetStage(lamplighterAt);
        // Only the lamp of the next stage is close enough to be lit from there.
        if (previous != null && lamplighterAt == stage - 1)
            await previous.PlayLighting();
        await _list.GetElement(stage).PlayCompleted();
        if (IsLeft(leaving))
            return;
        // The season's last stage is never marked, because no points are missing.
        bool hasNext = stage < _list.itemsCount - 1;
        await Task.WhenAll(
            previous?.PlayLockerActive(false) ?? Task.CompletedTask,
            hasNext ? _list.GetElement(stage).PlayLockerActive(true) : Task.CompletedTask);
    }
}
