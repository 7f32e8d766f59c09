using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>Something that stands on a shelf, with its number if there are several.</summary>
public sealed class ThingView : ItemStackView
{
    public ThingView(float size) : base(CreateIcon(size), new LText(Lettering.Outlined("", size * .21f)))
    {
        showSingleItemCounter = false;
        count!.Rect.Anchor = Anchor.Bottom with { Pivot = new(.5f) };
        count.Rect.Position = new(0, size * .16f);
        Rect.Size = new(size);
        Children = [icon!, count];
    }

    /// <summary>It can't be had, now or ever again.</summary>
    public bool IsGrey
    {
        set
        {
            icon!.Material = value ? Grey.Material : null;
            icon.Color = Color.White.Fade(value ? .6f : 1);
        }
    }
}
