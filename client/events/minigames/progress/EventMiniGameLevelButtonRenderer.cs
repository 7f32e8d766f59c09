namespace Corvane.Gui.Events;

/// <summary>The button that starts the next game, labelled with its level. After a game, shows the old level until <see cref="PlayAnimation"/>.</summary>
public sealed class EventMiniGameLevelButtonRenderer : EventPlayMinigameButtonRenderer
{
    /// <summary>The text for a level. Most events call it "Level 1", The Great Sort "Round 1".</summary>
    Lkey<int> _levelName = GlobalKeys.LevelNumber;

    /// <summary>The level of the next game and the level on the button. The first level is 1, although the first name says index.</summary>
    int _currentLevelIndex, _shownLevel;

    protected override void Show(PromoView.Data data)
    {
        var page = (MinigamesMainScreen.Data)data;
        var promo = page.MinigamePromo!;
        _levelName = promo.LevelName;
        _currentLevelIndex = (promo.Progress?.CurrentLevelIndex ?? 0) + 1;
        bool isNewLevel = _currentLevelIndex > 1 && page.gameResult != null && (promo.GoesOnAfterLoss || promo.Progress is { LastGameWon: true });
        ShowLevel(isNewLevel ? _currentLevelIndex - 1 : _currentLevelIndex);
    }

    /// <summary>Shows the level of the next game. If the button has shown the old level until now, draws attention to the change.</summary>
    public void PlayAnimation()
    {
        if (_shownLevel == _currentLevelIndex)
            return;
        ShowLevel(_currentLevelIndex);
        Button.Pulse();
    }

    /// <summary>Skips the animation if the screen closes before it.</summary>
    protected override void OnDisable() => ShowLevel(_currentLevelIndex);

    void ShowLevel(int number)
    {
        _shownLevel = number;
        Button.Localized(_levelName[number]);
    }
}
