using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Services;
using Corvane.Shell;

namespace Corvane.Events;

// Counts what the player can collect, and notices changes since the player last opened the season's screen.
// GameSceneSeasonPass.cs calls StartWatching when a season has started, and opens the season's screen if there are changes.
public sealed partial class GameSceneSeasonPass
{
    Action? _stopWatching;

    /// <summary>Whether something has changed since the last frame. The wallet matters because it holds the season's points and the golden pass.</summary>
    bool _isWalletChanged, _isSeasonChanged;

    /// <summary>The last known state of the season. A comparison with the current state shows what has changed.</summary>
    SeasonState _last;

    /// <summary>The stage that the player could reach with finished tasks. The player is notified only when it changes. -1 before the first check.</summary>
    int _lastNotifiedStage = -1;

    /// <summary>The season's state before the changes that its screen will animate when it opens. Null if there are no changes.</summary>
    SeasonPassScreen.ScreenData? _screenData;

    /// <summary>Raised when <see cref="Counter"/> may have changed.</summary>
    public readonly record struct CounterUpdated : EventManager.IEvent;

    public int Counter => TasksCount + RewardsCount;

    /// <summary>The number of finished tasks whose points the player hasn't collected.</summary>
    public int TasksCount { get; private set; }

    public int RewardsCount { get; private set; }

    bool HasChanges => _screenData != null && Module.IsActiveNotCompleted;

    /// <summary>Handles all changes of the wallet and the season that were made in this frame.</summary>
    public void LateUpdate()
    {
        if (!_isWalletChanged && !_isSeasonChanged || Profile.current == null)
            return;
        bool isSeasonChanged = _isSeasonChanged;
        _isWalletChanged = false;
        _isSeasonChanged = false;
        CompareWithLast(isSeasonChanged);
    }

    /// <summary>Counts finished tasks and available awards. Shows a <see cref="SeasonPassRewardPopup"/> if these tasks are enough for another stage.</summary>
    public void CheckAvailableRewardChanges()
    {
        if (Module.progress is not { } season)
            return;
        TasksCount = season.completed ? 0 : CountReadyTasks(season);
        NotifyOfReachableStage(season);
        UpdateAwardsCounter();
    }

    /// <summary>Updates the number of available awards. Also called directly after the player has taken an award.</summary>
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

    public static ItemData? GetQuestItem(QuestBaseData? quest, QuestProgress? progress) => quest?.elements.FirstOrDefault() switch
    {
        CollectRecipeStep step when progress != null => step.GetItems(progress.GetStep(step)).FirstOrDefault(),
        StartRecipeStep { type: StartRecipeStep.StepType.CostItem } step => step.costItem,
        EarnResourcesStep step => step.stack.item,
        _ => null,
    };

    /// <summary>Returns the state that the player saw last. The season's screen animates the changes since then, so they count as seen.</summary>
    SeasonPassScreen.ScreenData TakeScreenData(SeasonPassProgress season)
    {
        var before = _screenData ?? new(season.HasGoldenPass, season.lastCompletedStage);
        _screenData = null;
        return before;
    }

    void StartWatching()
    {
        StopWatching();
        _screenData = null;
        _last = SeasonState.Of(Module.progress!);
        _stopWatching = Inventory.Follow(() => _isWalletChanged = true);
        _stopWatching += SeasonPass.Follow(() => _isSeasonChanged = true);
        CheckAvailableRewardChanges();
    }

    void StopWatching()
    {
        _stopWatching?.Invoke();
        _stopWatching = null;
    }

    static int CountReadyTasks(SeasonPassProgress season)
    {
        var daily = season.dailyQuests;
        return daily.quests.Count(daily.CanCompleteQuest) + season.GetReadyLongTermQuests().Count();
    }

    /// <summary>Shows a popup if finished tasks are enough for a stage for which they weren't enough at the last check.</summary>
    void NotifyOfReachableStage(SeasonPassProgress season)
    {
        int reachable = season.GetAvailableStage(), last = _lastNotifiedStage;
        _lastNotifiedStage = reachable;
        if (reachable != last && last >= 0 && reachable > season.lastCompletedStage && !season.completed)
            ShowRewardPopup().Forget();
    }

    /// <summary>Notices a new stage or golden pass, and updates the counters if necessary.</summary>
    /// <param name="isSeasonChanged">Whether tasks or awards may have changed. Otherwise, only the wallet has, usually for other reasons.</param>
    void CompareWithLast(bool isSeasonChanged)
    {
        if (Module.progress is not { } season)
            return;
        SeasonState before = _last, now = SeasonState.Of(season);
        _last = now;
        bool hasNews = now.HasPass && !before.HasPass || now.Stage != before.Stage;
        // Stores the earlier state, so that the season's screen can animate the change when it opens. An open screen animates the change at once.
        if (hasNews && _screenData == null && !season.completed && !ScreenController.Instance.HasInStack<SeasonPassScreen>())
        {
            _screenData = new(before.HasPass, before.Stage);
            AutoScreenSystem.TryShowScreens().Forget();
        }
        if (isSeasonChanged || now != before)
            CheckAvailableRewardChanges();
    }

    /// <summary>Shows the <see cref="SeasonPassRewardPopup"/>, unless the season's screen is open or opening. Waits for a running purchase first.</summary>
    async Task ShowRewardPopup()
    {
        await IAPManager.Instance.WaitForPurchase();
        if (!IsDestroyed && !NeedToShowWindow && !ScreenController.Instance.HasInStack<SeasonPassScreen>())
            SeasonPassRewardPopup.Instance.Show();
    }

    /// <summary>The part of the season's state that the player sees on the main screen and on the season's screen.</summary>
    readonly record struct SeasonState(int Points, bool HasPass, int Stage)
    {
        public static SeasonState Of(SeasonPassProgress season) => new(season.CurrentStagePoints, season.HasGoldenPass, season.lastCompletedStage);
    }
}
