namespace Corvane.Gui.Games;

/// <summary>One tile of the field. Grass hides what is buried under it until the player digs there.</summary>
public sealed class GoldDiggerFieldTileView : UIComponent, IPointerClick
{
    /// <summary>How far the grass reaches over each neighbouring tile, in UI units. Hides gaps where edges fall between two pixels.</summary>
    const float Overlap = 1;

    readonly ShapeImage _grass = new() { TakesPointers = false, Rect = { Anchor = Anchor.Fill } };

    public GoldDiggerFieldTileView()
    {
        With = [new TouchArea()];
        Children = [_grass];
    }

    public bool IsClosed { get; private set; }

    public Action? Clicked { get; init; }

    public void OnPointerClick(PointerEvent e)
    {
        if (IsClosed)
            Clicked?.Invoke();
    }

    /// <param name="isClosed">Whether there is still grass on the tile.</param>
    /// <param name="shape">The shape of the grass, which joins that of neighbouring tiles.</param>
    public void Show(bool isClosed, PieceCellShape shape)
    {
        IsClosed = isClosed;
        _grass.Shape = shape;
        _grass.Rect.Margins = isClosed ? -Overlap : 0;
    }
}
