/*
 * Starts the next game through the MinigamesMainScreen that contains the button.
 */
namespace Corvane.Gui.Events;

/// <summary>The button that starts the next game.</summary>
public class EventPlayMinigameButtonRenderer : PromoBlockRenderer
{
    public EventPlayMinigameButtonRenderer()
    {
        // The screen is looked up at each click, because the button has no parent yet here.
        // Without one, nothing happens.
        Button.Clicked = () => Object.GetAbove<MinigamesMainScreen>()?.PlayMinigame().Forget();
        Rect.Size = new(460, 122);
        Children = [Button.In(Anchor.Fill)];
    }

    public BlockButton Button { get; } =
        new BlockButton(Tone.Leaf, radius: 32) { FontSize = 54, Glyph = "play", IgnoresDoubleClicks = true }.Localized(GlobalKeys.Play);
}
