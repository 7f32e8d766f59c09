using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Shell;

namespace Corvane.Events;

// Notices new stages and a new golden pass while the season's screen is closed. The screen then opens automatically, and animates them.
public sealed partial class GameSceneSeasonPass : ILateUpdate
{
    Action? _stopWatching;

    /// <summary>Whether the season or the player's points have changed in this frame, so that <see cref="LateUpdate"/> must look for news.</summary>
    bool _mustCheck;

    /// <summary>The state at the last check: the last completed stage, and whether the player has the golden pass.</summary>
    SeasonPassScreen.ScreenData _lastState = null!;

    /// <summary>The state before the news, which the season's screen shows first when it opens. Null if there is no news.</summary>
    SeasonPassScreen.ScreenData? _screenData;

    bool HasNews => _screenData != null && Module.IsActiveNotCompleted;

    /// <summary>Handles all changes of a frame together.</summary>
    public void LateUpdate()
    {
        if (!_mustCheck || Profile.current == null)
            return;
        _mustCheck = false;
        if (Module.progress is not { } season)
            return;
        var before = _lastState;
        _lastState = new(season);
        if (before.CanUpdateRewards(season))
            ShowNews(season, before);
        // Updates the number of finished tasks and awards on the season's button.
        CheckAvailableRewardChanges();
    }

    /// <summary>Called when a season starts, and when the farm is loaded during a season.</summary>
    void StartWatching()
    {
        StopWatching();
        _screenData = null;
        _lastState = new(Module.progress!);
        _stopWatching = SeasonPass.Follow(OnChange) + Inventory.SeasonItemsObserver.Follow(OnChange);
        CheckAvailableRewardChanges();

        void OnChange() => _mustCheck = true;
    }

    void StopWatching() => Utils.Take(ref _stopWatching)?.Invoke();

    /// <summary>Opens the season's screen, which animates the news. If the screen is already open, it notices the news itself.</summary>
    void ShowNews(SeasonPassProgress season, SeasonPassScreen.ScreenData before)
    {
        // If older news is still waiting for the screen, the screen begins with the state before that, and animates everything.
        if (_screenData != null || season.completed || ScreenController.Instance.HasInStack<SeasonPassScreen>())
            return;
        _screenData = before;
        AutoScreenSystem.TryShowScreens().Forget();
    }
}
