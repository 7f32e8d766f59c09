namespace Corvane.Gui.Trade;

/// <summary>The base class of screens on which Ivy, the pilot, gives the player advice. The button does what she suggests.</summary>
public abstract class Advice : PopupScreen
{
    readonly Label _words = Lettering.Sentence("", 34);
    readonly BlockButton _button = new(Tone.Leaf, radius: 30) { FontSize = 42 };

    protected Advice() : base(title: null, 900, 520)
    {
        const float left = 64, top = 104, radius = 96;
        var ivy = new Portrait(App.Assets.Get<Sprite>("ivy"), back: Color.Hex(0xF6D08A), radius);
        _words.Rect.PreferredWidth = 460;
        var speech = new Bubble(_words) { TailFrom = new(0, .5f), TailLength = 28, Padding = new(30, 24) };
        Content.Add(
            ivy.In(Anchor.TopLeft, new(left, top, 0, 0)),
            speech.In(Anchor.TopLeft, new(left + 2 * radius + 48, top + 24, 0, 0)),
            _button.Sized(420, 104).In(Anchor.Bottom, new(0, 0, 0, 40)));
    }

    /// <param name="button">The text of the button.</param>
    /// <param name="follow">Does what Ivy suggests. Called when the player clicks the button, which also closes the screen.</param>
    protected void SetAdvice(LString header, LString words, LString button, Action follow)
    {
        Popup.Board.Localized(header);
        _words.Localized(words);
        _button.Localized(button);
        _button.Clicked = () =>
        {
            Close();
            follow();
        };
    }
}
