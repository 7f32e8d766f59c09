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
        // The two methods start each animation only when the loop asks for it.
        foreach (var animation in PlayUnlockGold(progress, screenData).Concat(PlayStageChange(progress, screenData.LastCompletedStage)))
        {
            await animation;
            if (IsLeft(leaving))
                return;
        }
        Owner.UpdateStand();
        _hideAwardTip = false;
        UpdateAwardTip();
    }

    /// <summary>Unlocks all golden awards if the pass is new. Those of new stages become available only when these stages are completed.</summary>
    IEnumerable<Task> PlayUnlockGold(SeasonPassProgress progress, SeasonPassScreen.ScreenData screenData)
    {
        if (screenData.LastHasPass || !progress.HasGoldenPass)
            yield break;
        yield return Wait.RealSeconds(.5f).AsTask();
        yield return Task.WhenAll([.. _list.Elements.Select((view, stage) => view.PlayUnlockGold(stage <= screenData.LastCompletedStage))]);
    }

    /// <summary>Completes new stages one after another. The lamplighter follows.</summary>
    /// <param name="fromStage">The last completed stage that the player saw, or -1 if there was none.</param>
    IEnumerable<Task> PlayStageChange(SeasonPassProgress progress, int fromStage)
    {
        int last = progress.lastCompletedStage, lamplighter = fromStage;
        if (last <= fromStage)
            yield break;
        yield return Wait.RealSeconds(.5f).AsTask();
        for (int stage = fromStage + 1; stage <= last; stage++)
        {
            yield return ScrollToNext(stage);
            bool isStop = stage == last || last - fromStage <= MostStops;
            if (isStop)
            {
                yield return Complete(stage, lamplighter);
                yield return MoveLamplighter(lamplighter, stage);
                lamplighter = stage;
            }
            else
                _list.GetElement(stage).PlayCompleted().Forget();
        }
        // Lights the way to the next stage as far as the player's points reach.
        if (!progress.IsLastStage)
            yield return _list.GetElement(last).PlayProgress(StageAwardData.GetAll(progress)[last].Next!.Progress, WayTime);
    }

    /// <summary>Scrolls to a stage, and lights the whole way there from the stage before it.</summary>
    Task ScrollToNext(int stage) => Task.WhenAll(
        GUIUtils.CenterScrollOnAsync(_scrollRect, _list.GetElement(stage).Rect, WayTime),
        GetStage(stage - 1)?.PlayProgress(1, WayTime) ?? Task.CompletedTask);

    /// <summary>Completes a stage. If the lamplighter stands at the one before it, they first lean towards its lamp.</summary>
    async Task Complete(int stage, int lamplighter)
    {
        if (lamplighter == stage - 1 && GetStage(lamplighter) is { } current)
            await current.PlayLighting();
        await _list.GetElement(stage).PlayCompleted();
    }

    /// <summary>Moves the lamplighter to another stage. At the season's last one, they don't appear, because no points are missing any more.</summary>
    Task MoveLamplighter(int from, int to) => Task.WhenAll(
        GetStage(from)?.PlayLockerActive(false) ?? Task.CompletedTask,
        to < _list.itemsCount - 1 ? _list.GetElement(to).PlayLockerActive(true) : Task.CompletedTask);
}
