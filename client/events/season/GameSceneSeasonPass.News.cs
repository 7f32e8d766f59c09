using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Shell;

namespace Corvane.Events;

// Notices new stages and a new golden pass while the season's screen is closed. The screen then opens automatically, and animates them.
public sealed partial class GameSceneSeasonPass : ILateUpdate
{
    Action? _stopWatching;

    /// <summary>Whether these modules have changed since the last frame. The wallet holds the season's points and the golden pass.</summary>
    bool _walletHasChanged, _seasonHasChanged;

    /// <summary>The season's state after the last change.</summary>
    SeasonState _last;

    /// <summary>The season's state before the changes that its screen must animate when it opens. Null if there are no changes.</summary>
    SeasonPassScreen.ScreenData? _screenData;

    bool HasChanges => _screenData != null && Module.IsActiveNotCompleted;

    /// <summary>Handles all changes of a frame together.</summary>
    public void LateUpdate()
    {
        if (!_walletHasChanged && !_seasonHasChanged || Profile.current == null)
            return;
        bool mustCount = _seasonHasChanged;
        _walletHasChanged = _seasonHasChanged = false;
        if (Module.progress is not { } season)
            return;
        SeasonState before = _last, now = SeasonState.Of(season);
        _last = now;
        if (now != before)
            ShowNews(season, before, now);
        // Counting tasks and awards is slow, and most changes of the wallet have nothing to do with the season.
        if (mustCount || now != before)
            CheckAvailableRewardChanges();
    }

    /// <summary>Returns the state that the player saw last. Called when the season's screen opens, which then animates the changes since then.</summary>
    SeasonPassScreen.ScreenData TakeLastSeen(SeasonPassProgress season) =>
        Utils.Take(ref _screenData) ?? new(season.HasGoldenPass, season.lastCompletedStage);

    /// <summary>Called when a season starts, and when the farm is loaded during a season.</summary>
    void StartWatching()
    {
        StopWatching();
        _screenData = null;
        _last = SeasonState.Of(Module.progress!);
        _stopWatching = Inventory.Follow(() => _walletHasChanged = true);
        _stopWatching += SeasonPass.Follow(() => _seasonHasChanged = true);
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

    /// <param name="Points">The points for the next stage. They aren't news, but the counters may depend on them.</param>
    readonly record struct SeasonState(int Points, bool HasPass, int Stage)
    {
        public static SeasonState Of(SeasonPassProgress season) => new(season.CurrentStagePoints, season.HasGoldenPass, season.lastCompletedStage);
    }
}
