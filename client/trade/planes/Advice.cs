namespace Corvane.Gui.Trade;

/// <summary>A small window in which a character gives advice. Its button helps the player to follow it.</summary>
sealed class Advice : UIComponent
{
    readonly Label _words = Lettering.Sentence("", 34);

    public Advice(string person, int back)
    {
        _words.Rect.PreferredWidth = 460;
        this.In(Anchor.Fill);
        var portrait = new Portrait(App.Assets.Get<Sprite>(person), Color.Hex(back), 96).At(64, 104);
        var speech = new Bubble(_words) { TailFrom = new(0, .5f), TailLength = 28, Padding = new(30, 24) }.At(304, 128);
        Popup.Content.Add(portrait, speech, Button.Sized(420, 104).In(Anchor.Bottom, new(0, 0, 0, 40)));
        Children = [Popup];
    }

    public Popup Popup { get; } = new("", 900, 520);

    public BlockButton Button { get; } = new(Tone.Leaf, radius: 30) { FontSize = 42 };

    public void Show(LString header, LString words, LString button, Action clicked)
    {
        Popup.Board.Localized(header);
        _words.Localized(words);
        Button.Localized(button);
        Button.Clicked = clicked;
    }
}
