namespace Corvane.Gui.Events;

/// <summary>An item in an event's shop. The amount is shown only if it is greater than 1.</summary>
public sealed class ThingView : ItemStackView
{
    public ThingView(float size) : base(CreateIcon(size), new LText(Lettering.Outlined("", size * .21f)))
    {
        showSingleItemCounter = false;
        Rect.Size = new(size);
        Children = [icon, count.On(Anchor.Bottom, y: size * .16f)];
    }

    public bool IsGrey { set => icon.InGrey(value, opacity: .6f); }
}
