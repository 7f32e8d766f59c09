/*
 * Puts a clock glyph and a label in one row; callers pass the duration already formatted, because
 * the text goes to the label unchanged.
 */
namespace Corvane.Kit;

/// <summary>A duration with a clock symbol in front of it.</summary>
public sealed class TimeLabel : UIComponent, ITextControl
{
    readonly Label _text;

    public TimeLabel(string text = "", Color? color = null, float size = 24)
    {
        // The glyph below repeats this fallback colour, so change both together to keep them
        // matching.
        _text = Lettering.Plain(text, size, color ?? Palette.Mocha);
        With = [new Row { Gap = size * .15f, Align = new(.5f) }];
        Children = [new Glyph("clock", size * 1.05f) { Color = color ?? Palette.Mocha }, _text];
    }

    public string Text { get => _text.Text; set => _text.Text = value; }

    public Label Label => _text;
}
