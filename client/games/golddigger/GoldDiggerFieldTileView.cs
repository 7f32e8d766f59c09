using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>The grass over a place of the field. Where it was dug, what lies below is seen.</summary>
public sealed class GoldDiggerFieldTileView : UIComponent, IPointerClick
{
    /// <summary>Of grass over each of its neighbours, so that nothing is seen between them where the edges lie between two pixels.</summary>
    const float Overlap = 1;

    readonly ShapeImage _grass = new() { TakesPointers = false, Rect = { Anchor = Anchor.Fill } };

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
        _grass.Rect.Margins = isClosed ? -Overlap : 0;
    }
}
