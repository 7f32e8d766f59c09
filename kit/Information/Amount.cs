namespace Corvane.Kit;

/// <summary>A picture with a number beside it, such as a price or a reward.</summary>
public sealed class Amount : UIComponent, ITextControl
{
    readonly Label _text;

    public Amount(string icon, string text, float size = 30, Color? color = null)
    {
        _text = Lettering.Plain(text, size, color);
        Icon = Icons.Image(icon, size * 1.7f);
        With = [new Row { Gap = size * .2f, Align = new(.5f) }];
        Children = [Icons.Inline(Icon), _text];
    }

    public Image Icon { get; }

    public string Text { get => _text.Text; set => _text.Text = value; }

    public Label Label => _text;
}
