namespace Corvane.Kit;

/// <summary>An icon with a number beside it, such as a price or a reward.</summary>
public sealed class Amount : UIComponent, ITextControl
{
    /// <summary>The size of the icon and its distance from the number, relative to the font size.</summary>
    const float IconSize = 1.7f, IconDistance = .2f;

    /// <param name="icon">The name of the icon's sprite.</param>
    /// <param name="text">The number as text, such as "+20".</param>
    /// <param name="size">The font size. The icon grows with it.</param>
    /// <param name="color">The colour of the number, or null for the usual brown.</param>
    public Amount(string icon, string text, float size = 30, Color? color = null)
    {
        Label = Lettering.Plain(text, size, color);
        Icon = Icons.Image(icon, size * IconSize);
        With = [new Row { Gap = size * IconDistance, Align = new(.5f) }];
        // The icon is higher than the text. Inline lets it extend beyond the row, which stays as high as the text.
        Children = [Icons.Inline(Icon), Label];
    }

    public Image Icon { get; }
    public Label Label { get; }

    public string Text { get => Label.Text; set => Label.Text = value; }
}
