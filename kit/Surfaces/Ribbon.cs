namespace Corvane.Kit;

/// <summary>A large text on a ribbon, for moments to celebrate.</summary>
public sealed class Ribbon : UIComponent, ITextControl
{
    readonly Label _text;

    public Ribbon(string text, Tone tone, float size = 66, float minWidth = 300)
    {
        float height = size * 1.64f;
        var shape = new RibbonShape(tone, height);
        _text = Lettering.Outlined(text, size, tone.Ink, outline: .18f);
        With =
        [
            new ShapeImage { Shape = shape, TakesPointers = false },
            new Row { Align = new(.5f), Padding = new(size * .7f, 0, size * .7f, 6), FitsWidth = true },
        ];
        Rect.MinWidth = minWidth;
        Rect.Size = new(minWidth, height);
        // The ends of the ribbon extend beyond its rectangle, so the area that must stay visible is wider.
        Children =
        [
            _text,
            new Panel { With = [new KeptClear()], Rect = { IgnoresLayout = true, Anchor = Anchor.Fill, Margins = new(-shape.Overhang.Left, 0) } }
        ];
    }

    public string Text { get => _text.Text; set => _text.Text = value; }

    public Label Label => _text;
}
