namespace Corvane.Kit;

/// <summary>A large square button with a picture, which extends beyond the upper edge, and a word below the picture.</summary>
public sealed class MenuButton : BlockControl, ITextControl
{
    readonly Label _text;

    public MenuButton(Tone tone, string icon, string text, float size = 124) : base(tone, 34, lip: 10)
    {
        Rect.Size = new(size);
        // Long words get smaller letters, so that they fit on the face.
        _text = Lettering.Plain(text, size * .215f);
        _text.MinFontSize = size * .12f;
        Face.Add(
            Icons.Image(icon, size * .98f).On(Anchor.Center, y: size * .19f),
            _text.Sized(size - 20, size * .3f).In(Anchor.Bottom, new(0, 4)));
        Repaint();
    }

    public string Text { get => _text.Text; set => _text.Text = value; }

    public Label Label => _text;

    protected override void Paint(Tone tone, bool enabled) => _text.On(tone);
}
