namespace Corvane.Gui.Events;

/// <summary>A page of the town's newspaper, used as a window.</summary>
public sealed class Newspaper : UIComponent, IWindow
{
    public Newspaper(float width, float height)
    {
        Rect.Size = new(width, height);
        With = [new WindowMotion(), new ShapeImage { Shape = new NewspaperShape() }];
    }

    public required Action? Closing { get; init; }

    /// <summary>Adds the double line below the headline of a page.</summary>
    /// <param name="y">The distance of the line from the top of the page.</param>
    /// <param name="margin">The distance of its ends from the sides of the page.</param>
    public void AddRule(float y, float margin) => this.Add(
        new PlateShape(Palette.Cocoa, 3.5f).Drawn().Sized(height: 7).In(Anchor.FillTop, new(margin, y, margin, 0)),
        new PlateShape(Palette.Cocoa, 1.5f).Drawn().Sized(height: 3).In(Anchor.FillTop, new(margin, y + 12, margin, 0)));
}
