namespace Corvane.Gui.Games;

/// <summary>Draws the tiles of a puzzle board. Each tile is a shape with an icon on it.</summary>
/// <remarks>Besides ordinary tiles, there are bonus tiles with a number, and two kinds of obstacles: boxes, and garden beds in which a plant grows.</remarks>
static class BlastTileLook
{
    /// <summary>How far icons are above the middle of the cell, as a share of its size. The dark lower edge of the shape takes up some room.</summary>
    public const float Lift = .036f;

    /// <summary>Returns the shape of a tile, or null for an empty cell.</summary>
    /// <param name="state">The number of iron bands on a box, or how often the plant in a garden bed has grown. Other tiles ignore it.</param>
    /// <param name="cell">The size of a cell, in UI units.</param>
    /// <param name="joints">The sides on which an ordinary tile is drawn as one block with its neighbours. Other tiles ignore it.</param>
    /// <param name="isLit">Whether the tile is highlighted, because a click would remove it. Obstacles ignore it.</param>
    public static DrawnShape? GetShape(BlastTileData? tile, int state, float cell, PieceTileShape.Sides joints, bool isLit) => tile switch
    {
        null => null,
        BlastBoxObstacleTileData => new BoxShape(Bands: state, cell),
        BlastGardenBedTileData => new BedShape(cell),
        BlastScoreTileData => new PieceTileShape(GetMaterial(tile.icon.guid), joints, cell) { IsLit = isLit },
        _ => new PieceTileShape(PieceShape.Material.Plain, PieceTileShape.Sides.None, cell) { IsLit = isLit },
    };

    /// <summary>Shows the icon of a tile, in its size and position. Hides it for empty cells, and for boxes, whose shape is the complete picture.</summary>
    /// <inheritdoc cref="GetShape"/>
    public static void ShowIcon(Image icon, BlastTileData? tile, int state, float cell)
    {
        icon.Show(tile is null or BlastBoxObstacleTileData ? null : tile.GetIcon(state).GetSprite());
        // The size and the distance from the middle of the cell, both as shares of the cell's size.
        var (size, offset) = tile switch
        {
            // Leaves room for the number at the lower right.
            BlastBonusTileData => (.82f, new Vector2(-.04f, .08f)),
            // The plant grows from one state to the next, at first faster than later.
            BlastGardenBedTileData { states.Length: > 1 and var count } => (float.Lerp(.59f, .89f, MathF.Sqrt(state / (count - 1f))), new(0, Lift)),
            _ => (.875f, new(0, Lift)),
        };
        icon.Rect.Size = new(size * cell);
        icon.Rect.Position = offset * cell;
    }

    /// <summary>Returns the material of an ordinary tile, which decides its colour and pattern. The configuration knows only the icons of tiles.</summary>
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
