using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The button that starts the next game.</summary>
public class EventPlayMinigameButtonRenderer : PromoBlockRenderer
{
    public EventPlayMinigameButtonRenderer()
    {
        Button.Clicked = () => Object.GetAbove<MinigamesMainScreen>()?.PlayMinigame().Forget();
        Rect.Size = new(460, 122);
        Children = [Button.In(Anchor.Fill)];
    }

    public BlockButton Button { get; } =
        new BlockButton(Tone.Leaf, radius: 32) { FontSize = 54, Glyph = "play", IgnoresDoubleClicks = true }.Localized(GlobalKeys.Play);
}

/// <summary>The button that starts the next game, labelled with its level. After a game, shows the old level until <see cref="PlayAnimation"/>.</summary>
public sealed class EventMiniGameLevelButtonRenderer : EventPlayMinigameButtonRenderer
{
    TLEEventPromoBehaviour? _promo;

    /// <summary>The next level and the level on the button, both as the player reads them: the first one is 1.</summary>
    int _currentLevelIndex, _shownLevel;

    /// <summary>The game result that was shown last. The change to the next level is animated only once for each result.</summary>
    Promotions.CompleteMinigameResponse? _shownResult;

    protected override void Show(PromoView.Data data)
    {
        _promo = data.promo as TLEEventPromoBehaviour;
        _currentLevelIndex = (_promo?.Progress?.CurrentLevelIndex ?? 0) + 1;
        var result = (data as MinigamesMainScreen.Data)?.gameResult;
        bool isNewResult = result != null && result != _shownResult;
        _shownResult = result;
        // In some events, the player must repeat a lost level.
        bool isNewLevel = isNewResult && _promo is { Progress.LastGameWon: true } or { GoesOnAfterLoss: true };
        ShowLevel(isNewLevel ? Math.Max(_currentLevelIndex - 1, 1) : _currentLevelIndex);
    }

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
        Button.Localized((_promo?.LevelName ?? GlobalKeys.LevelNumber)[number]);
    }
}
