namespace Corvane.Kit;

/// <summary>A text that is crossed out, such as an old price.</summary>
public sealed class StruckText : UIComponent, ITextControl
{
    public StruckText(string text = "", float size = 36)
    {
        Label = Lettering.Plain(text, size, Palette.Mocha);
        // The line is as wide as the text, and slanted.
        float thickness = size * .11f;
        var line = new PlateShape(Tone.Berry.Face.Fade(.8f), thickness / 2).Drawn().Sized(height: thickness);
        line.Rect.IgnoresLayout = true;
        line.Rect.Anchor = new(new(0, .5f), new(1, .5f), new(.5f));
        line.Object.Angles = new(0, 0, 12);
        Rect.Size = new(0, size * 1.1f);
        With = [new Row { Align = new(.5f), FitsWidth = true, Padding = new(size * .1f, 0) }];
        Children = [Label, line];
    }

    public string Text { get => Label.Text; set => Label.Text = value; }

    public Label Label { get; }
}
