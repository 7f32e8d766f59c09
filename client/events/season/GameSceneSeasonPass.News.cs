using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Shell;

namespace Corvane.Events;

// Notices new stages and a new golden pass while the season's screen is closed. The screen then opens automatically, and animates them.
public sealed partial class GameSceneSeasonPass : ILateUpdate
{
    Action? _stopWatching;

    /// <summary>Whether the wallet or the season has changed since the last frame. The wallet holds the season's points and the golden pass.</summary>
    bool _isChanged;

    /// <summary>Whether tasks and awards must be counted again, which is slow. Not set for most changes of the wallet, which are about other things.</summary>
    bool _mustCount;

    /// <summary>The last known state of the season. A comparison with the current state shows what has changed.</summary>
    SeasonState _last;

    /// <summary>The season's state before the changes that its screen must animate when it opens. Null if there are no changes.</summary>
    SeasonPassScreen.ScreenData? _screenData;

    bool HasChanges => _screenData != null && Module.IsActiveNotCompleted;

    /// <summary>Handles all changes of the wallet and the season that were made in this frame.</summary>
    public void LateUpdate()
    {
        if (!_isChanged || Profile.current == null)
            return;
        _isChanged = false;
        if (Module.progress is not { } season)
            return;
        SeasonState before = _last, now = SeasonState.Of(season);
        _last = now;
        if (now != before)
        {
            _mustCount = true;
            ShowNews(season, before, now);
        }
        if (_mustCount)
        {
            _mustCount = false;
            CheckAvailableRewardChanges();
        }
    }

    /// <summary>Returns the state that the player saw last. Called when the season's screen opens, which then animates the changes since then.</summary>
    SeasonPassScreen.ScreenData TakeLastSeen(SeasonPassProgress season) =>
        Utils.Take(ref _screenData) ?? new(season.HasGoldenPass, season.lastCompletedStage);

    void StartWatching()
    {
        StopWatching();
        _screenData = null;
        _last = SeasonState.Of(Module.progress!);
        _stopWatching = Inventory.Follow(() => _isChanged = true);
        _stopWatching += SeasonPass.Follow(() => _isChanged = _mustCount = true);
        CheckAvailableRewardChanges();
    }

    void StopWatching() => Utils.Take(ref _stopWatching)?.Invoke();

    /// <summary>If there is a new stage or golden pass, opens the season's screen, which animates the change. An open screen notices changes itself.</summary>
    void ShowNews(SeasonPassProgress season, SeasonState before, SeasonState now)
    {
        bool hasNews = now.HasPass && !before.HasPass || now.Stage != before.Stage;
        // Until the screen opens, _screenData keeps the state before the first change, so that all changes are animated.
        if (!hasNews || _screenData != null || season.completed || ScreenController.Instance.HasInStack<SeasonPassScreen>())
            return;
        _screenData = new(before.HasPass, before.Stage);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>The part of the season's state that the player sees on the main screen and on the season's screen.</summary>
    readonly record struct SeasonState(int Points, bool HasPass, int Stage)
    {
        public static SeasonState Of(SeasonPassProgress season) => new(season.CurrentStagePoints, season.HasGoldenPass, season.lastCompletedStage);
    }
}
