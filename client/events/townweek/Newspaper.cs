namespace Corvane.Gui.Events;

/// <summary>A page of the town's newspaper, used as a window.</summary>
public sealed class Newspaper : UIComponent, IWindow
{
    public Newspaper(float width, float height)
    {
        Rect.Size = new(width, height);
        With = [new WindowMotion(), new ShapeImage { Shape = new NewspaperShape() }];
    }

    /// <summary>Closes the screen. Called when the player presses Escape.</summary>
    public required Action Closing { get; init; }

    /// <summary>Adds a double line below the headline, at a distance of y from the top of the page and of margin from its sides.</summary>
    public void AddRule(float y, float margin) => this.Add(CreateLine(y, thickness: 7, margin), CreateLine(y + 12, thickness: 3, margin));

    static ShapeImage CreateLine(float y, float thickness, float margin) =>
        new PlateShape(Palette.Cocoa, Radius: thickness / 2).Drawn().Sized(height: thickness).In(Anchor.FillTop, new(margin, y, margin, 0));
}
