namespace Corvane.Gui.Events;

/// <summary>The button that starts the next game, labelled with its level. After a game, shows the old level until <see cref="PlayAnimation"/>.</summary>
public sealed class EventMiniGameLevelButtonRenderer : EventPlayMinigameButtonRenderer
{
    /// <summary>The text for a level. Most events call it "Level 1", The Great Sort "Round 1".</summary>
    Lkey<int> _levelName = GlobalKeys.LevelNumber;

    /// <summary>The level of the next game, and the one on the button. Both count from 0, but the text from 1.</summary>
    int _currentLevelIndex, _shownLevelIndex;

    protected override void Show(PromoView.Data data)
    {
        var page = (MinigamesMainScreen.Data)data;
        var promo = page.MinigamePromo!;
        _levelName = promo.LevelName;
        _currentLevelIndex = promo.Progress?.CurrentLevelIndex ?? 0;
        bool hasMovedOn = page.gameResult != null && (promo.GoesOnAfterLoss || promo.Progress is { LastGameWon: true });
        ShowLevel(hasMovedOn ? Math.Max(0, _currentLevelIndex - 1) : _currentLevelIndex);
    }

    /// <summary>Shows the level of the next game. If the button has shown the old level until now, draws attention to the change.</summary>
    public void PlayAnimation()
    {
        if (_shownLevelIndex == _currentLevelIndex)
            return;
        ShowLevel(_currentLevelIndex);
        Button.Pulse();
    }

    /// <summary>Skips the animation if the screen closes before it.</summary>
    protected override void OnDisable() => ShowLevel(_currentLevelIndex);

    void ShowLevel(int index)
    {
        _shownLevelIndex = index;
        Button.Localized(_levelName[index + 1]);
    }
}
