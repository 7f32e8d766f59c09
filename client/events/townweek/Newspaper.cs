using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>A page of the town's newspaper, used as a window.</summary>
public sealed class Newspaper : UIComponent, IWindow
{
    readonly WindowMotion _motion = new();

    public Newspaper(float width, float height)
    {
        Rect.Size = new(width, height);
        With = [_motion, new ShapeImage { Shape = new NewspaperShape() }];
    }

    public required Action? Closing { get; init; }

    /// <summary>Adds the double line below the headline of a page.</summary>
    public void AddRule(float left, float y, float width) => this.Add(
        new ShapeImage { Shape = new PlateShape(Palette.Cocoa, 3.5f), TakesPointers = false }.At(left, y, width, 7),
        new ShapeImage { Shape = new PlateShape(Palette.Cocoa, 1.5f), TakesPointers = false }.At(left, y + 12, width, 3));

    public Tween Open() => _motion.Open();

    public Tween Close() => _motion.Close();
}
