namespace Corvane.Gui.Farm;

/// <summary>The tile of a crop that a mill accepts. Shows how much of the crop the player has, and how many grains it adds to the mill's tray.</summary>
public sealed class ManufactureItemView : UIComponent, IDataView<ManufactureTool>, IProductionItemView
{
    readonly ItemTile _tile;
    readonly Panel _grains;

    public ManufactureItemView(float width)
    {
        const float height = 200;
        _grains = new() { With = [new Row { Gap = 4, Align = new(.5f) }], Rect = { Anchor = Anchor.Bottom with { Pivot = new(.5f) }, Position = new(0, 34) } };
        _tile = new("lock", width, height) { Clicked = () => Clicked?.Invoke(this), Pointed = isOver => Pointed?.Invoke(this, isOver) };
        _tile.Picture.Rect.Size = new(MathF.Min(128, width - 16));
        _tile.Picture.Object.Parent!.AddChild(_grains);
        Rect.Size = new(width, height);
        Children = [_tile];
    }

    public Action<ManufactureItemView>? Clicked { get; init; }

    /// <summary>Called when the pointer enters the tile (true) or leaves it (false).</summary>
    public Action<ManufactureItemView, bool>? Pointed { get; init; }

    public ManufactureTool? Tool { get; private set; }

    public bool IsChosen { set => _tile.IsChosen = value; }

    IProductionTool? IProductionItemView.Tool => Tool;
    UIComponent IProductionItemView.ViewTransform => _tile;
    Image IProductionItemView.ItemImage => _tile.Picture;

    public bool IsIncoming(ItemId item) => Tool?.Incoming.item.itemId == item;

    public void SetData(ManufactureTool tool)
    {
        Tool = tool;
        _tile.Icon = tool.Icon;
        _tile.Count = $"{tool.Count}";
        // Leaves space for the grains below the picture.
        _tile.Picture.Rect.Position = new(0, 26);
        int count = tool.Incoming.point;
        if (_grains.Object.Children.Count == count)
            return;
        float size = MathF.Min(17, (Rect.Size.X - 20) / count - 4);
        var grain = new PlateShape(Tone.Honey.Face, size / 2) { Line = (Tone.Honey.Lip, 2) };
        _grains.Refill(Enumerable.Range(0, count).Select(_ => grain.Drawn().Sized(size, size)));
    }
}
