using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Services;

namespace Corvane.Events;

// Counts what the player can collect: the points of finished tasks, and awards. A popup says when these points are enough for another stage.
public sealed partial class GameSceneSeasonPass
{
    /// <summary>The last stage that the player could complete with the points of finished tasks, at the last check. -1 before the first check.</summary>
    int _lastNotifiedStage = -1;

    /// <summary>Raised when <see cref="Counter"/> may have changed.</summary>
    public readonly record struct CounterUpdated : EventManager.IEvent;

    public int Counter => TasksCount + RewardsCount;

    /// <summary>The number of finished tasks whose points the player hasn't collected.</summary>
    public int TasksCount { get; private set; }

    /// <summary>The number of awards that the player can take.</summary>
    public int RewardsCount { get; private set; }

    /// <summary>Counts finished tasks and awards. Called when the season has changed or one of its tasks is done.</summary>
    public void CheckAvailableRewardChanges()
    {
        // After the season, the views that show the numbers are hidden, so the old numbers can stay.
        if (Module.progress is not { } season)
            return;
        var daily = season.dailyQuests;
        TasksCount = season.completed ? 0 : daily.quests.Count(daily.CanCompleteQuest) + season.GetReadyLongTermQuests().Count();
        NotifyOfReachableStage(season);
        UpdateAwardsCounter();
    }

    /// <summary>Counts only the awards, and raises <see cref="CounterUpdated"/>. Called directly when the player has taken one.</summary>
    public void UpdateAwardsCounter()
    {
        if (Module.progress is not { } season)
            return;
        // The player can receive only the awards of completed stages.
        int completedStages = season.lastCompletedStage + 1;
        int normalAwards = completedStages - season.receivedAwardIndexes.Count;
        int goldenAwards = season.HasGoldenPass ? completedStages - season.receivedGoldAwardIndexes.Count : 0;
        RewardsCount = normalAwards + goldenAwards;
        EventManager.Instance.Dispatch(new CounterUpdated());
    }

    void NotifyOfReachableStage(SeasonPassProgress season)
    {
        int before = _lastNotifiedStage;
        _lastNotifiedStage = season.GetAvailableStage();
        // Nothing is new at the first check. Later, the stage can also be lower than before, because a new season has begun.
        bool isNew = before >= 0 && _lastNotifiedStage != before;
        bool needsFinishedTasks = _lastNotifiedStage > season.lastCompletedStage;
        if (isNew && needsFinishedTasks && !season.completed)
            ShowRewardPopup().Forget();
    }

    /// <summary>Shows the <see cref="SeasonPassRewardPopup"/>, unless the season's screen is open or due to open. Waits for a running purchase first.</summary>
    async Task ShowRewardPopup()
    {
        await IAPManager.Instance.WaitForPurchase();
        if (!IsDestroyed && !NeedToShowWindow && !ScreenController.Instance.HasInStack<SeasonPassScreen>())
            SeasonPassRewardPopup.Instance.Show();
    }
}
