namespace Corvane.Gui.Farm;

/// <summary>The tools of a panel in one row, which scrolls if there are many. One of them is chosen, and its tile is raised.</summary>
sealed class ToolStrip : HorizontalScrollRectEx
{
    public const float TileWidth = 150, TileHeight = 168, Gap = 18;

    /// <summary>The margins inside the panel. At the top, the strip extends beyond the panel's content, so that it doesn't clip the raised tile.</summary>
    public static readonly Edges Margins = new(4, -30, 4, 0);

    /// <summary>The number of tiles that are visible at the same time. The last one is cut off, so that the player notices that the list scrolls.</summary>
    const float MostTiles = 8.5f;

    readonly SimpleList<ProductionItemView, IFarmProductionTool> _tiles;

    /// <param name="tiles">The tiles, in a container with a <see cref="Row"/>.</param>
    public ToolStrip(SimpleList<ProductionItemView, IFarmProductionTool> tiles)
    {
        _tiles = tiles;
        Content = tiles.container.Rect;
    }

    /// <summary>The icon of the chosen tool, or null. The tools themselves are replaced whenever the panel is updated.</summary>
    public string? Chosen { get; set; }

    public ProductionItemView? ChosenView => _tiles.Elements.FirstOrDefault(view => view.Tool?.Icon == Chosen);

    /// <summary>Centres the tiles, or lets the player scroll them if they don't fit.</summary>
    /// <returns>The width that the strip needs, in UI units.</returns>
    public float Fit(int count)
    {
        const float Padding = 26, TopPadding = 36, MinWidth = 480;
        Horizontal = count > MostTiles;
        float tiles = MathF.Min(count, MostTiles) * (TileWidth + Gap) - Gap;
        float width = MathF.Max(MinWidth, tiles + 2 * Padding);
        float side = (width - tiles) / 2;
        _tiles.container.Object.Get<Row>()!.Padding = new(side, TopPadding - Margins.Top, side, 0);
        return width;
    }

    /// <summary>Raises the tile of the chosen tool. Must be called when another tool was chosen, and when the tiles show other tools.</summary>
    public void ShowChosen()
    {
        foreach (var view in _tiles.Elements)
            view.IsChosen = view.Tool?.Icon == Chosen;
    }

    public bool IsInSight(ProductionItemView view)
    {
        float middle = view.Rect.In(Rect).Center.X;
        return middle > Rect.Local.X && middle < Rect.Local.Right;
    }
}
