using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Services;

namespace Corvane.Events;

// Counts the finished tasks and the awards that the player can collect, and says when the tasks are enough for the next stage.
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

    /// <summary>Updates both counters. Shows a <see cref="SeasonPassRewardPopup"/> if finished tasks have become enough for another stage.</summary>
    public void CheckAvailableRewardChanges()
    {
        if (Module.progress is not { } season)
            return;
        var daily = season.dailyQuests;
        TasksCount = season.completed ? 0 : daily.quests.Count(daily.CanCompleteQuest) + season.GetReadyLongTermQuests().Count();
        NotifyOfReachableStage(season);
        UpdateAwardsCounter();
    }

    /// <summary>Updates the number of available awards. Called directly when the player has taken one.</summary>
    public void UpdateAwardsCounter()
    {
        if (Module.progress is not { } season)
            return;
        int stages = season.lastCompletedStage + 1;
        int normalAwards = stages - season.receivedAwardIndexes.Count;
        int goldenAwards = season.HasGoldenPass ? stages - season.receivedGoldAwardIndexes.Count : 0;
        RewardsCount = normalAwards + goldenAwards;
        EventManager.Instance.Dispatch(new CounterUpdated());
    }

    /// <summary>Returns the item that a task is about, or null. Its icon illustrates the task.</summary>
    /// <param name="progress">The player's progress in the task. Without it, the item of a task about a harvest or product isn't known.</param>
    public static ItemData? GetQuestItem(QuestBaseData? quest, QuestProgress? progress) => quest?.elements.FirstOrDefault() switch
    {
        CollectRecipeStep step when progress != null => step.GetItems(progress.GetStep(step)).FirstOrDefault(),
        StartRecipeStep { type: StartRecipeStep.StepType.CostItem } step => step.costItem,
        EarnResourcesStep step => step.stack.item,
        _ => null,
    };

    void NotifyOfReachableStage(SeasonPassProgress season)
    {
        int reachable = season.GetAvailableStage();
        bool hasChanged = _lastNotifiedStage >= 0 && reachable != _lastNotifiedStage;
        _lastNotifiedStage = reachable;
        if (hasChanged && reachable > season.lastCompletedStage && !season.completed)
            ShowRewardPopup().Forget();
    }

    /// <summary>Shows the <see cref="SeasonPassRewardPopup"/>, unless the season's screen is open or opening. Waits for a running purchase first.</summary>
    async Task ShowRewardPopup()
    {
        await IAPManager.Instance.WaitForPurchase();
        if (!IsDestroyed && !NeedToShowWindow && !ScreenController.Instance.HasInStack<SeasonPassScreen>())
            SeasonPassRewardPopup.Instance.Show();
    }
}
