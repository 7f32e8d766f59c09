using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Shell;

namespace Corvane.Events;

// What the player can take or hand in, and what has changed since they last looked.
public sealed partial class GameSceneSeasonPass
{
    Action? _stopWatching;
    bool _isWalletChanged, _isSeasonChanged;

    /// <summary>As it was at the last look.</summary>
    (int Points, bool HasPass, int Stage) _last;

    /// <summary>The stage that the player could have reached then; -1 before the first look.</summary>
    int _lastNotifiedStage = -1;

    /// <summary>What the season's window still has to show.</summary>
    SeasonPassScreen.ScreenData? _screenData;

    /// <summary>There is more or less to see to.</summary>
    public readonly record struct CounterUpdated : EventManager.IEvent;

    /// <summary>Tasks that can be handed in, and awards that can be taken.</summary>
    public int Counter => TasksCount + RewardsCount;

    /// <summary>Tasks that can be handed in.</summary>
    public int TasksCount { get; private set; }

    /// <summary>Awards that can be taken.</summary>
    public int RewardsCount { get; private set; }

    /// <summary>Many changes of a frame are looked at once.</summary>
    public void LateUpdate()
    {
        if (!_isWalletChanged && !_isSeasonChanged || Profile.current == null)
            return;
        bool isSeasonChanged = _isSeasonChanged;
        (_isWalletChanged, _isSeasonChanged) = (false, false);
        CheckRewardChanges(isSeasonChanged);
    }

    /// <summary>Counts what there is to do. When it is enough for another lamp, the player is told.</summary>
    public void CheckAvailableRewardChanges()
    {
        if (Module.progress is not { } season)
            return;
        TasksCount = season.completed ? 0 : season.dailyQuests.quests.Count(season.dailyQuests.CanCompleteQuest) + season.GetReadyLongTermQuests().Count();
        int reachable = season.GetAvailableStage();
        if (reachable != _lastNotifiedStage)
        {
            if (_lastNotifiedStage >= 0 && reachable > season.lastCompletedStage && !season.completed)
                ShowRewardPopup().Forget();
            _lastNotifiedStage = reachable;
        }
        UpdateAwardsCounter();
    }

    /// <summary>An award was taken.</summary>
    public void UpdateAwardsCounter()
    {
        if (Module.progress is not { } season)
            return;
        int reached = season.lastCompletedStage + 1;
        RewardsCount = reached - season.receivedAwardIndexes.Count + (season.HasGoldenPass ? reached - season.receivedGoldAwardIndexes.Count : 0);
        EventManager.Instance.Dispatch(new CounterUpdated());
    }

    /// <summary>The goods that a task is about.</summary>
    public static ItemData? GetQuestItem(QuestBaseData? quest, QuestProgress? progress) => quest?.elements.FirstOrDefault() switch
    {
        CollectRecipeStep step when progress != null => step.GetItems(progress.GetStep(step)).FirstOrDefault(),
        StartRecipeStep { type: StartRecipeStep.StepType.CostItem } step => step.costItem,
        EarnResourcesStep step => step.stack.item,
        _ => null,
    };

    void StartWatching()
    {
        StopWatching();
        (_screenData, _last) = (null, Look(Module.progress!));
        var (wallet, season) = (Inventory.Follow(() => _isWalletChanged = true), SeasonPass.Follow(() => _isSeasonChanged = true));
        _stopWatching = wallet + season;
        CheckAvailableRewardChanges();
    }

    void StopWatching()
    {
        _stopWatching?.Invoke();
        _stopWatching = null;
    }

    void CheckRewardChanges(bool isSeasonChanged)
    {
        if (Module.progress is not { } season)
            return;
        var (before, now) = (_last, Look(season));
        _last = now;
        // What happens while the window is open is seen there.
        if (_screenData == null && !season.completed && !ScreenController.Instance.HasInStack<SeasonPassScreen>() && (now.HasPass && !before.HasPass || now.Stage != before.Stage))
        {
            _screenData = new(before.HasPass, before.Stage);
            AutoScreenSystem.TryShowScreens().Forget();
        }
        if (isSeasonChanged || now != before)
            CheckAvailableRewardChanges();
    }

    static (int Points, bool HasPass, int Stage) Look(SeasonPassProgress season) => (season.CurrentStagePoints, season.HasGoldenPass, season.lastCompletedStage);

    /// <summary>Another lamp can be lit. What is being bought comes first.</summary>
    async Task ShowRewardPopup()
    {
        await IAPManager.Instance.WaitForPurchase();
        if (!IsDestroyed && !NeedToShowWindow && !ScreenController.Instance.HasInStack<SeasonPassScreen>())
            SeasonPassRewardPopup.Instance.Show();
    }
}
