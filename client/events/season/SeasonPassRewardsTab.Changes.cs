namespace Corvane.Gui.Events;

// Animates new stages and a new golden pass. Each stage is a street lamp, and a string of light bulbs leads from one to the next. The lamplighter, whom the
// names of members call "locker", marks the last completed stage.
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
        if (!IsLeft(leaving) && progress.lastCompletedStage > screenData.LastCompletedStage)
            await PlayStageChange(progress, screenData.LastCompletedStage, leaving);
        if (IsLeft(leaving))
            return;
        Owner.UpdateStand();
        _hideAwardTip = false;
        UpdateAwardTip();
    }

    /// <summary>Unlocks all golden awards. Those of new stages become available only when these stages are completed.</summary>
    /// <param name="fromStage">The last completed stage that the player saw, or -1 if there was none.</param>
    async Task PlayUnlockGold(int fromStage, CancellationToken leaving)
    {
        await Wait.RealSeconds(.5f);
        if (!IsLeft(leaving))
            await Task.WhenAll([.. _list.Elements.Select((view, stage) => view.PlayUnlockGold(stage <= fromStage))]);
    }

    /// <summary>Completes new stages one after another. The lamplighter follows.</summary>
    /// <inheritdoc cref="PlayUnlockGold"/>
    async Task PlayStageChange(SeasonPassProgress progress, int fromStage, CancellationToken leaving)
    {
        int last = progress.lastCompletedStage, lamplighterStage = fromStage;
        await Wait.RealSeconds(.5f);
        for (int stage = fromStage + 1; stage <= last && !IsLeft(leaving); stage++)
        {
            await ScrollToNext(stage);
            if (IsLeft(leaving))
                return;
            bool isStop = stage == last || last - fromStage <= MostStops;
            if (isStop)
            {
                await CompleteAtStop(stage, lamplighterStage, leaving);
                lamplighterStage = stage;
            }
            else
                _list.GetElement(stage).PlayCompleted().Forget();
        }
        // Lights the way to the next stage as far as the player's points reach.
        if (!IsLeft(leaving) && !progress.IsLastStage)
            await _list.GetElement(last).PlayProgress(StageAwardData.GetAll(progress)[last].Next!.Progress, WayTime);
    }

    /// <summary>Scrolls to a stage, and lights the whole way there from the stage before it.</summary>
    Task ScrollToNext(int stage) => Task.WhenAll(
        GUIUtils.CenterScrollOnAsync(_scrollRect, _list.GetElement(stage).Rect, WayTime),
        GetStage(stage - 1)?.PlayProgress(1, WayTime) ?? Task.CompletedTask);

    /// <summary>Completes a stage, and moves the lamplighter there. If they stand at the stage before it, they first lean towards its lamp.</summary>
    async Task CompleteAtStop(int stage, int lamplighterStage, CancellationToken leaving)
    {
        if (lamplighterStage == stage - 1 && GetStage(lamplighterStage) is { } current)
            await current.PlayLighting();
        await _list.GetElement(stage).PlayCompleted();
        if (!IsLeft(leaving))
            await MoveLamplighter(lamplighterStage, stage);
    }

    /// <summary>Moves the lamplighter to another stage. At the season's last one, they don't appear, because no points are missing any more.</summary>
    Task MoveLamplighter(int from, int to) => Task.WhenAll(
        GetStage(from)?.PlayLockerActive(false) ?? Task.CompletedTask,
        to < _list.itemsCount - 1 ? _list.GetElement(to).PlayLockerActive(true) : Task.CompletedTask);
}
