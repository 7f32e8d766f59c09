using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Shell;

namespace Corvane.Events;

// Notices new stages and a new golden pass while the season's screen is closed. The screen then opens automatically, and animates them.
public sealed partial class GameSceneSeasonPass : ILateUpdate
{
    Action? _stopWatching;

    /// <summary>Whether the season, the player's points or the golden pass have changed since the last frame.</summary>
    bool _hasChanged;

    /// <summary>The state after the last change: the last completed stage, and whether the player has the golden pass.</summary>
    SeasonPassScreen.ScreenData _lastState = null!;

    /// <summary>The state before the changes that the season's screen must animate when it opens. Null if there are no changes.</summary>
    SeasonPassScreen.ScreenData? _screenData;

    bool HasChanges => _screenData != null && Module.IsActiveNotCompleted;

    /// <summary>Handles all changes of a frame together.</summary>
    public void LateUpdate()
    {
        if (!_hasChanged || Profile.current == null)
            return;
        _hasChanged = false;
        if (Module.progress is not { } season)
            return;
        var before = _lastState;
        _lastState = new(season);
        if (before.CanUpdateRewards(season))
            ShowNews(season, before);
        CheckAvailableRewardChanges();
    }

    /// <summary>Returns the state that the player saw last. Called when the season's screen opens, which then animates the changes since then.</summary>
    SeasonPassScreen.ScreenData TakeLastSeen(SeasonPassProgress season) => Utils.Take(ref _screenData) ?? new(season);

    /// <summary>Called when a season starts, and when the farm is loaded during a season.</summary>
    void StartWatching()
    {
        StopWatching();
        _screenData = null;
        _lastState = new(Module.progress!);
        _stopWatching = SeasonPass.Follow(OnChange) + Inventory.SeasonItemsObserver.Follow(OnChange);
        CheckAvailableRewardChanges();

        void OnChange() => _hasChanged = true;
    }

    void StopWatching() => Utils.Take(ref _stopWatching)?.Invoke();

    /// <summary>Opens the season's screen, which animates the changes. If the screen is already open, it notices them itself.</summary>
    void ShowNews(SeasonPassProgress season, SeasonPassScreen.ScreenData before)
    {
        // Until the screen opens, _screenData keeps the state before the first change, so that all changes are animated.
        if (_screenData != null || season.completed || ScreenController.Instance.HasInStack<SeasonPassScreen>())
            return;
        _screenData = before;
        AutoScreenSystem.TryShowScreens().Forget();
    }
}
