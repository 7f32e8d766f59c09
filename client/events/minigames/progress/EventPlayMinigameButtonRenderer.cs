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

/// <summary>The button that starts the next game, labelled with its level.</summary>
public sealed class EventMiniGameLevelButtonRenderer : EventPlayMinigameButtonRenderer
{
    TLEEventPromoBehaviour? _promo;
    int _currentLevelIndex, _shownLevelIndex;

    /// <summary>The game result that was shown last. The change to the next level is animated only once for each result.</summary>
    Promotions.CompleteMinigameResponse? _shownResult;

    /// <summary>Shows the level. If the last game leads to a new level, still shows the old level until <see cref="PlayAnimation"/> is called.</summary>
    protected override void Show(PromoView.Data data)
    {
        _promo = data.promo as TLEEventPromoBehaviour;
        var progress = _promo?.Progress;
        _currentLevelIndex = (progress?.CurrentLevelIndex ?? 0) + 1;
        var result = (data as MinigamesMainScreen.Data)?.gameResult;
        bool leadsOn = result != null && result != _shownResult && progress is { CurrentLevelIndex: > 0 } && (progress.LastGameWon || _promo!.GoesOnAfterLoss);
        _shownResult = result;
        ShowLevel(leadsOn ? _currentLevelIndex - 1 : _currentLevelIndex);
    }

    public void PlayAnimation()
    {
        if (_shownLevelIndex == _currentLevelIndex)
            return;
        ShowLevel(_currentLevelIndex);
        Button.Pulse();
    }

    protected override void OnDisable() => ShowLevel(_currentLevelIndex);

    void ShowLevel(int number)
    {
        _shownLevelIndex = number;
        Button.Localized((_promo?.LevelName ?? GlobalKeys.LevelNumber)[number]);
    }
}
