using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>A dot for one page; true is the page that is open.</summary>
public class DotView : UIComponent, IDataView<bool>
{
    readonly ShapeImage _dot = new() { TakesPointers = false };

    public DotView()
    {
        // Larger than it looks, so that it can be hit.
        Rect.Size = new(40, 56);
        With = [new TouchArea()];
        Children = [_dot];
    }

    public void SetData(bool isActive)
    {
        float radius = isActive ? 13 : 9;
        _dot.Shape = new PlateShape(isActive ? Tone.Leaf.Face : Palette.Crust, radius);
        _dot.Rect.Size = new(2 * radius);
    }
}
