namespace Corvane.Kit;

/// <summary>A small red plate, slightly tilted, with the discount of an offer.</summary>
public sealed class DiscountBadge : UIComponent, ITextControl
{
    public DiscountBadge()
    {
        this.Sized(124, 62);
        With = [new Row { Align = new(.5f), Padding = new(0, 0, 0, 6) }, new BlockShape(Tone.Berry, 18, 6).Drawn()];
        Children = [Label];
        Object.Angles = new(0, 0, -7);
    }

    public string Text { get => Label.Text; set => Label.Text = value; }

    public Label Label { get; } = Lettering.Outlined("", 34, Tone.Berry.Ink);
}
