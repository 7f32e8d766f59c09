namespace Corvane.Gui.Farm;

/// <summary>The tile of a crop that a mill accepts. Shows how much of the crop the player has, and how many grains it adds to the mill's tray.</summary>
public sealed class ManufactureItemView : UIComponent, IDataView<ManufactureTool>, IProductionItemView
{
    const float Height = 200, LargestPicture = 128, LargestGrain = 17, Gap = 4;

    /// <summary>How far the grains are above the lower edge of the tile, and the picture above its centre, in UI units.</summary>
    const float GrainsHeight = 34, PictureHeight = 26;

    readonly ItemTile _tile;

    readonly Row _grains = new() { Gap = Gap, Align = new(.5f) };

    public ManufactureItemView(float width)
    {
        // The first icon is never visible, because SetData replaces it.
        _tile = new("lock", width, Height) { Clicked = () => Clicked?.Invoke(this), Pointed = isOver => Pointed?.Invoke(this, isOver) };
        _tile.Picture.Rect.Size = new(MathF.Min(LargestPicture, width - 16));
        _tile.Card.Add(_grains.On(Anchor.Bottom, y: GrainsHeight));
        Rect.Size = new(width, Height);
        Children = [_tile];
    }

    public Action<ManufactureItemView>? Clicked { get; init; }

    /// <summary>Called when the pointer enters or clicks the tile (true), or leaves it (false).</summary>
    public Action<ManufactureItemView, bool>? Pointed { get; init; }

    public ManufactureTool? Tool { get; private set; }

    public bool IsChosen { set => _tile.IsChosen = value; }

    IProductionTool? IProductionItemView.Tool => Tool;
    UIComponent IProductionItemView.ViewTransform => _tile;
    Image IProductionItemView.ItemImage => _tile.Picture;

    /// <summary>Returns whether this is the tile of a given crop.</summary>
    public bool IsIncoming(ItemId item) => Tool?.Incoming.item.itemId == item;

    public void SetData(ManufactureTool tool)
    {
        Tool = tool;
        _tile.Icon = tool.Icon;
        _tile.Count = $"{tool.Count}";
        // Leaves space for the grains. The tile has just moved its picture back to the centre, because its number was set.
        _tile.Picture.Rect.Position = new(0, PictureHeight);
        ShowGrains(tool.Incoming.point);
    }

    void ShowGrains(int count)
    {
        if (_grains.Object.Children.Count == count)
            return;
        // Many grains are smaller, so that they fit into one row.
        float size = MathF.Min(LargestGrain, (Rect.Size.X - 20) / count - Gap);
        var grain = new PlateShape(Tone.Honey.Face, size / 2) { Line = (Tone.Honey.Lip, 2) };
        _grains.Refill(Enumerable.Range(0, count).Select(_ => grain.Drawn().Sized(size, size)));
    }
}
