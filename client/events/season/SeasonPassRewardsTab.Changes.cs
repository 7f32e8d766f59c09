namespace Corvane.Gui.Events;

// Animates new stages and a new golden pass. SeasonPassRewardsTab.cs has the list of stages.
public sealed partial class SeasonPassRewardsTab
{
    /// <summary>How long the list takes to scroll from one completed stage to the next, in seconds.</summary>
    const float WayTime = .3f;

    /// <summary>The maximum number of new stages that are animated in full. If there are more, only the last one is.</summary>
    const int MostWatched = 3;

    /// <summary>Animates the changes since the player last saw the stages: unlocks the golden awards if the pass is new, then completes new stages.</summary>
    /// <param name="leaving">Cancelled when the player switches to another tab or closes the screen.</param>
    public async Task PlayUpdateAnimations(SeasonPassProgress progress, SeasonPassScreen.ScreenData screenData, CancellationToken leaving)
    {
        // Shows the state that the player saw last.
        SetView(progress, screenData, isTabUpdate: true);
        // If the player leaves, the next call of SetView resets this.
        HideAwardTip = true;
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
    /// <param name="fromStage">The last completed stage that the player saw, or -1.</param>
    async Task PlayUnlockGold(int fromStage, CancellationToken leaving)
    {
        await Wait.RealSeconds(.5f);
        if (!IsLeft(leaving))
            await Task.WhenAll([.. _list.Elements.Select((view, stage) => view.PlayUnlockGold(stage <= fromStage))]);
    }

    /// <summary>Animates new stages one after another. The character who marks the current stage walks along.</summary>
    /// <inheritdoc cref="PlayUnlockGold"/>
    async Task PlayStageChange(SeasonPassProgress progress, int fromStage, CancellationToken leaving)
    {
        int last = progress.lastCompletedStage;
        bool isQuick = last - fromStage > MostWatched;
        await Wait.RealSeconds(.5f);
        for (int stage = fromStage + 1; stage <= last && !IsLeft(leaving); stage++)
        {
            await ScrollToNext(stage);
            if (IsLeft(leaving))
                return;
            if (isQuick && stage < last)
                _list.GetElement(stage).PlayCompleted().Forget();
            else
                await Complete(stage, marked: isQuick ? fromStage : stage - 1, leaving);
        }
        // Lights the way to the next stage as far as the player's points reach.
        if (!IsLeft(leaving) && !progress.IsLastStage)
            await _list.GetElement(last).PlayProgress(StageAwardData.GetAll(progress)[last].progress, WayTime);
    }

    /// <summary>Scrolls to a stage, and lights the way there from the stage before it.</summary>
    Task ScrollToNext(int stage) => Task.WhenAll(
        GUIUtils.CenterScrollOnAsync(_scrollRect, _list.GetElement(stage).Rect, WayTime),
        stage > 0 ? _list.GetElement(stage - 1).PlayProgress(1, WayTime) : Task.CompletedTask);

    /// <summary>Animates the completion of a stage in full. The character who marks the current stage then moves there.</summary>
    /// <param name="marked">The stage at which the character stands now, or -1.</param>
    async Task Complete(int stage, int marked, CancellationToken leaving)
    {
        var previous = marked >= 0 ? _list.GetElement(marked) : null;
        if (previous != null && marked == stage - 1)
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
