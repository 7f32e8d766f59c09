namespace Corvane.Kit;

/// <summary>A small disc on the corner of another component, with a short text, such as an amount, or "!" for something new.</summary>
public sealed class Badge : UIComponent, ITextControl
{
    readonly Label _text;

    public Badge(string text, Tone? tone = null, float radius = 21)
    {
        _text = Lettering.Plain(text, radius * 1.22f, Palette.White);
        With = [Disc(tone ?? Tone.Berry, radius), new Row { Align = new(.5f), Padding = new(radius * .5f, 0), FitsWidth = true }];
        Rect.MinWidth = 2 * radius;
        Rect.Size = new(2 * radius);
        Children = [_text];
    }

    public string Text { get => _text.Text; set => _text.Text = value; }

    public Label Label => _text;

    public static UIComponent Check(float radius = 21) => Sign("check", Tone.Leaf, radius);

    /// <summary>Creates a disc with a glyph, such as a star or a plus sign.</summary>
    public static UIComponent Sign(string glyph, Tone tone, float radius = 21) =>
        new Panel
        {
            With = [Disc(tone, radius)],
            Rect = { Size = new(2 * radius) },
            Children = [new Glyph(glyph, radius * 1.3f) { Color = tone.IsPale ? tone.Ink : Palette.White }]
        };

    static ShapeImage Disc(Tone tone, float radius) =>
        new() { Shape = new PlateShape(tone.Face, radius) { Rim = (Palette.White, 4), HasShadow = true }, TakesPointers = false };
}
