using Corvane.Events;
using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>Begins the next game.</summary>
public class EventPlayMinigameButtonRenderer : PromoBlockRenderer
{
    public EventPlayMinigameButtonRenderer()
    {
        Button.Clicked = () => Object.GetAbove<MinigamesMainScreen>()?.PlayMinigame().Forget();
        Rect.Size = new(460, 122);
        Children = [Button];
    }

    public BlockButton Button { get; } = new BlockButton(Tone.Leaf, radius: 32) { FontSize = 54, Glyph = "play", IgnoresDoubleClicks = true, Rect = { Anchor = Anchor.Fill, Margins = 0 } }.Localized(GlobalKeys.Play);
}

/// <summary>It tells which level that is.</summary>
public sealed class EventMiniGameLevelButtonRenderer : EventPlayMinigameButtonRenderer
{
    TLEEventPromoBehaviour? _promo;
    int _currentLevelIndex;

    /// <summary>After a game that was won, it first shows the level of that game.</summary>
    public override Task Setup(PromoView.Data data)
    {
        _promo = data.promo as TLEEventPromoBehaviour;
        var progress = _promo?.Progress;
        _currentLevelIndex = (progress?.CurrentLevelIndex ?? 0) + 1;
        ShowLevel(data.autoshow && progress is { LastGameWon: true, CurrentLevelIndex: > 0 } ? _currentLevelIndex - 1 : _currentLevelIndex);
        return base.Setup(data);
    }

    public void PlayAnimation()
    {
        ShowLevel(_currentLevelIndex);
        Button.Pulse();
    }

    protected override void OnDisable() => ShowLevel(_currentLevelIndex);

    void ShowLevel(int number) => Button.Localized((_promo?.LevelName ?? GlobalKeys.LevelNumber)[number]);
}
