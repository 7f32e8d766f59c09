namespace Corvane.Gui.Games;

/// <summary>Draws the tiles of a puzzle board. Each tile is a shape with an icon on it.</summary>
static class BlastTileLook
{
    /// <summary>How far icons are above the middle of the cell, as a share of its size. The dark lower edge of the shape takes up some room.</summary>
    public const float Lift = .036f;

    /// <summary>Returns the shape of a tile, or null for an empty cell.</summary>
    /// <param name="state">The number of iron bands on a box, or how often the plant in a garden bed has grown. Other tiles ignore it.</param>
    /// <param name="cell">The size of a cell, in UI units.</param>
    /// <param name="joints">The sides on which an ordinary tile is drawn as one block with its neighbours. Other tiles ignore it.</param>
    public static DrawnShape? GetShape(BlastTileData? tile, int state, float cell, PieceTileShape.Sides joints, bool isLit) => tile switch
    {
        null => null,
        BlastBoxObstacleTileData => new BoxShape(state, cell),
        BlastGardenBedTileData => new BedShape(cell),
        BlastScoreTileData => new PieceTileShape(GetMaterial(tile.icon.guid), joints, cell) { IsLit = isLit },
        _ => new PieceTileShape(PieceShape.Material.Plain, PieceTileShape.Sides.None, cell) { IsLit = isLit },
    };

    /// <summary>Shows the icon of a tile, in its size and position. Hides it for empty cells, and for boxes, whose shape is the complete picture.</summary>
    /// <inheritdoc cref="GetShape"/>
    public static void ShowIcon(Image icon, BlastTileData? tile, int state, float cell)
    {
        icon.Show(tile is null or BlastBoxObstacleTileData ? null : tile.GetIcon(state).GetSprite());
        float share = tile switch
        {
            BlastBonusTileData => .82f,
            // The plant grows from one state to the next, at first faster than later.
            BlastGardenBedTileData { states.Length: > 1 and var count } => float.Lerp(.59f, .89f, MathF.Sqrt(state / (count - 1f))),
            _ => .875f,
        };
        icon.Rect.Size = new(share * cell);
        // The icon of a bonus leaves room for the number at the lower right.
        icon.Rect.Position = tile is BlastBonusTileData ? new(-.04f * cell, .08f * cell) : new(0, Lift * cell);
    }

    /// <summary>Returns the material of an ordinary tile, which decides its colour and pattern.</summary>
    /// <param name="icon">The name of the tile's icon.</param>
    static PieceShape.Material GetMaterial(string icon) => icon switch
    {
        "tin" => PieceShape.Material.Metal,
        "oldNews" => PieceShape.Material.Paper,
        "peel" => PieceShape.Material.Compost,
        "bulb" => PieceShape.Material.Glass,
        "boot" => PieceShape.Material.Cloth,
        // A new kind of tile has no pattern until it is added here.
        _ => PieceShape.Material.Plain,
    };
}
