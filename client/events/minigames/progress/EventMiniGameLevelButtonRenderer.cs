namespace Corvane.Gui.Events;

/// <summary>The button that starts the next game, labelled with its level. After a game, shows the previous level until <see cref="PlayAnimation"/>.</summary>
public sealed class EventMiniGameLevelButtonRenderer : EventPlayMinigameButtonRenderer
{
    /// <summary>The text for a level. Most events call it "Level 1", The Great Sort "Round 1".</summary>
    Lkey<int> _levelName = GlobalKeys.LevelNumber;

    /// <summary>The level of the next game. The first level is 1, although the name says index.</summary>
    int _currentLevelIndex;
    bool _showsPreviousLevel;

    protected override void Show(PromoView.Data data)
    {
        var page = (MinigamesMainScreen.Data)data;
        var promo = page.MinigamePromo!;
        _levelName = promo.LevelName;
        _currentLevelIndex = (promo.Progress?.CurrentLevelIndex ?? 0) + 1;
        bool hasNewLevel = page.gameResult != null && (promo.GoesOnAfterLoss || promo.Progress is { LastGameWon: true });
        ShowLevel(previous: hasNewLevel && _currentLevelIndex > 1);
    }

    /// <summary>Shows the level of the next game. If the button has shown the previous level until now, draws attention to the change.</summary>
    public void PlayAnimation()
    {
        if (!_showsPreviousLevel)
            return;
        ShowLevel(previous: false);
        Button.Pulse();
    }

    /// <summary>Skips the animation if the button is hidden before it.</summary>
    protected override void OnDisable() => ShowLevel(previous: false);

    void ShowLevel(bool previous)
    {
        _showsPreviousLevel = previous;
        Button.Localized(_levelName[previous ? _currentLevelIndex - 1 : _currentLevelIndex]);
    }
}
