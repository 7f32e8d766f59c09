namespace Corvane.Gui.Farm;

/// <summary>The tools of a panel in one row, which scrolls if there are many. One of them is chosen, and its tile is raised.</summary>
sealed class ToolStrip : HorizontalScrollRectEx
{
    public const float TileWidth = 150, TileHeight = 168, Gap = 18;

    /// <summary>How far the strip extends above the panel's content, so that it doesn't clip the raised tile.</summary>
    const float Overhang = 30;

    /// <summary>The maximum number of visible tiles. The last one is cut off, so that the player notices that the list scrolls.</summary>
    const float VisibleTiles = 8.5f;

    public static readonly Edges Margins = new(4, -Overhang, 4, 0);

    readonly SimpleList<ProductionItemView, IFarmProductionTool> _tiles;

    /// <param name="tiles">The tiles, in a container with a <see cref="Row"/>.</param>
    public ToolStrip(SimpleList<ProductionItemView, IFarmProductionTool> tiles)
    {
        _tiles = tiles;
        Content = tiles.container.Rect;
    }

    /// <summary>The icon of the chosen tool, or null. Identifies the tool, because the tools themselves are replaced whenever the panel is updated.</summary>
    public string? Chosen { get; set; }

    public ProductionItemView? ChosenView => _tiles.Elements.FirstOrDefault(tile => tile.Tool?.Icon == Chosen);

    /// <summary>Centres the tiles, or lets the player scroll them if they don't fit.</summary>
    /// <returns>The width that the strip needs, in UI units.</returns>
    public float Fit(int count)
    {
        const float sidePadding = 26, topPadding = 36, minWidth = 480;
        Horizontal = count > VisibleTiles;
        float tiles = MathF.Min(count, VisibleTiles) * (TileWidth + Gap) - Gap;
        float width = MathF.Max(minWidth, tiles + 2 * sidePadding);
        float side = (width - tiles) / 2;
        _tiles.container.Object.Get<Row>()!.Padding = new(side, Overhang + topPadding, side, 0);
        return width;
    }

    /// <summary>Raises the tile of the chosen tool. Must be called when another tool was chosen, and when the tiles show other tools.</summary>
    public void ShowChosen()
    {
        foreach (var tile in _tiles.Elements)
            tile.IsChosen = tile.Tool?.Icon == Chosen;
    }

    public bool IsInSight(ProductionItemView tile)
    {
        float middle = tile.Rect.In(Rect).Center.X;
        return middle > Rect.Local.X && middle < Rect.Local.Right;
    }
}
