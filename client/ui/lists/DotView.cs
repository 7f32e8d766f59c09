namespace Corvane.Gui;

/// <summary>A dot that stands for one page. Its data is true if the page is open.</summary>
public class DotView : UIComponent, IDataView<bool>
{
    readonly ShapeImage _dot = new() { TakesPointers = false };

    public DotView()
    {
        // Larger than the visible dot, so that it is easy to click.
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
