using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>The grass over a place of the field. Where it was dug, what lies below is seen.</summary>
public sealed class GoldDiggerFieldTileView : UIComponent, IPointerClick
{
    readonly ShapeImage _grass = new() { TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    public GoldDiggerFieldTileView()
    {
        With = [new TouchArea()];
        Children = [_grass];
    }

    public bool IsClosed { get; private set; }

    public Action? Clicked { get; init; }

    /// <summary>There is nothing left to dig where no grass is.</summary>
    public void OnPointerClick(PointerEvent e)
    {
        if (IsClosed)
            Clicked?.Invoke();
    }

    /// <summary>With the edges that it has between its neighbours.</summary>
    public void Show(bool isClosed, PieceCellShape shape)
    {
        IsClosed = isClosed;
        _grass.Shape = shape;
    }
}
