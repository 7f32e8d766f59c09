namespace Corvane.Gui.Events;

// Animates new stages and a new golden pass. SeasonPassRewardsTab.cs has the list of stages.
public sealed partial class SeasonPassRewardsTab
{
    /// <summary>Animates the changes since the player last saw the stages: unlocks the golden awards if the pass is new, then completes new stages.</summary>
    /// <param name="leaving">Cancelled when the player switches to another tab or closes the screen.</param>
    public async Task PlayUpdateAnimations(SeasonPassProgress progress, SeasonPassScreen.ScreenData screenData, CancellationToken leaving)
    {
        // Shows the state that the player saw last.
        SetView(progress, screenData, isTabUpdate: true);
        HideAwardTip = true;
        var changes = new ChangeAnimation(this, progress, screenData.LastCompletedStage, leaving);
        if (!screenData.LastHasPass && progress.HasGoldenPass)
            await changes.PlayUnlockGold();
        if (screenData.LastCompletedStage < progress.lastCompletedStage && !IsLeft(leaving))
            await changes.PlayStageChange();
        if (IsLeft(leaving))
            return;
        Owner.UpdateStand();
        HideAwardTip = false;
    }

    /// <summary>Animates the changes. <c>fromStage</c> is the last completed stage that the player saw, or -1.</summary>
    sealed class ChangeAnimation(SeasonPassRewardsTab tab, SeasonPassProgress season, int fromStage, CancellationToken leaving)
    {
        /// <summary>How long the list takes to scroll from one completed stage to the next, in seconds.</summary>
        const float WayTime = .3f;

        /// <summary>The maximum number of new stages that are animated in full. If there are more, only the last one is.</summary>
        const int MostWatched = 3;

        bool IsLeft => tab.IsLeft(leaving);

        public async Task PlayUnlockGold()
        {
            await Wait.RealSeconds(.5f);
            if (!IsLeft)
                await Task.WhenAll([.. tab._list.Elements.Select((view, stage) => view.PlayUnlockGold(stage <= fromStage))]);
        }

        /// <summary>Animates new stages one after another. The character who marks the current stage walks along.</summary>
        public async Task PlayStageChange()
        {
            int last = season.lastCompletedStage;
            await Wait.RealSeconds(.5f);
            if (IsLeft)
                return;
            bool isQuick = last - fromStage > MostWatched;
            // The index of the stage that is marked as the current one, or -1.
            int current = fromStage;
            for (int stage = fromStage + 1; stage <= last; stage++)
            {
                await ScrollToNext(stage);
                if (IsLeft)
                    return;
                if (isQuick && stage < last)
                {
                    View(stage).PlayCompleted().Forget();
                    continue;
                }
                await Complete(stage, current);
                if (IsLeft)
                    return;
                current = stage;
            }
            if (!season.IsLastStage)
                await View(last).AnimateProgress(0, StageAwardData.GetAll(season)[last].wire, WayTime).Ended;
        }

        SeasonPassStageAwardView View(int stage) => tab._list.GetElement(stage);

        /// <summary>Scrolls to a stage, and lights the way there from the stage before it.</summary>
        Task ScrollToNext(int stage) => Task.WhenAll(
            GUIUtils.CenterScrollOnAsync(tab._scrollRect, View(stage).Rect, WayTime),
            stage > 0 ? View(stage - 1).AnimateProgress(0, 1, WayTime).Ended : Task.CompletedTask);

        /// <summary>Animates the completion of a stage in full, and marks it as the current one.</summary>
        /// <param name="current">The index of the stage that was marked as the current one, or -1. The mark is removed.</param>
        async Task Complete(int stage, int current)
        {
            var previous = current >= 0 ? View(current) : null;
            if (previous != null && current == stage - 1)
                await previous.PlayLighting();
            await View(stage).PlayCompleted();
            if (IsLeft)
                return;
            // The season's last stage is never marked, because no points are missing.
            bool hasNext = stage < tab._list.itemsCount - 1;
            await Task.WhenAll(
                previous?.PlayLockerActive(false) ?? Task.CompletedTask,
                hasNext ? View(stage).PlayLockerActive(true) : Task.CompletedTask);
        }
    }
}
