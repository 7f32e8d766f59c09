namespace Corvane.Gui.Games;

/// <summary>The ground of a digging field: tiles with grass, and below them the earth with the main reward.</summary>
/// <remarks>Cells have the same coordinates as in the profile: x is the column from the left, y is the row from the bottom.</remarks>
sealed class DigGround : UIComponent
{
    /// <summary>The size of the component that must contain the ground, in UI units.</summary>
    public static readonly Vector2 Room = new(1296, 900);

    const int Columns = FieldSettings.MAX_ROW_LENGTH;

    readonly FieldSettings _field;
    readonly Predicate<Vector2Int> _hasGrass;
    readonly Dictionary<Vector2Int, GoldDiggerFieldTileView> _tiles;

    /// <param name="hasGrass">Returns whether there is grass on a cell. Also called for cells outside the field.</param>
    public DigGround(FieldSettings field, ItemStack? mainReward, Predicate<Vector2Int> hasGrass, Action<Vector2Int> clicked)
    {
        _field = field;
        _hasGrass = hasGrass;
        var cells = from y in Enumerable.Range(0, Rows) from x in Enumerable.Range(0, Columns) where HasCell(x, y) select new Vector2Int(x, y);
        _tiles = cells.ToDictionary(cell => cell, cell => CreateTile(cell, clicked));
        // The tiles are in the middle of the room, even if the first or last columns are empty.
        int firstColumn = _tiles.Keys.Min(cell => cell.x), lastColumn = _tiles.Keys.Max(cell => cell.x);
        this.At((Room.X - (firstColumn + lastColumn + 1) * Side) / 2, (Room.Y - Rows * Side) / 2, Columns * Side, Rows * Side);
        // The earth extends a little beyond the grass.
        var earth = (CreateEarth() with { Gap = -6, Radius = 34 }).Drawn();
        Children = [earth.In(Anchor.Fill), CreateReward(mainReward).In(Anchor.Fill), .. _tiles.Values];
    }

    public IEnumerable<GoldDiggerFieldTileView> Tiles => _tiles.Values;

    int Rows => _field.rowMasks.Length;

    /// <summary>The side length of a tile, in UI units. It leaves room for 16 columns, even if the field has fewer.</summary>
    float Side => MathF.Min(Room.X / Columns, Room.Y / Rows);

    /// <summary>Returns the centre of a cell, in UI units from the upper left corner.</summary>
    public Vector2 GetCentre(Vector2Int cell) => new Vector2(cell.x + .5f, RowFromTop(cell.y) + .5f) * Side;

    /// <summary>Updates the tile of a cell, and the neighbouring tiles, because their grass is joined.</summary>
    public void UpdateTilesAround(Vector2Int cell)
    {
        foreach (var near in new RectInt(cell.x - 1, cell.y - 1, 3, 3).Cells)
            if (GetTile(near) is { } tile)
                UpdateTile(near, tile);
    }

    GoldDiggerFieldTileView? GetTile(Vector2Int cell) => _tiles.GetValueOrDefault(cell);

    GoldDiggerFieldTileView CreateTile(Vector2Int cell, Action<Vector2Int> clicked)
    {
        var tile = new GoldDiggerFieldTileView { Clicked = () => clicked(cell) };
        UpdateTile(cell, tile);
        return tile.At(cell.x * Side, RowFromTop(cell.y) * Side, Side, Side);
    }

    void UpdateTile(Vector2Int cell, GoldDiggerFieldTileView tile) => tile.Show(_hasGrass(cell), PieceCellShape.At(
        PieceShape.Material.Grass, Side, cell.x, RowFromTop(cell.y), (x, row) => _hasGrass(new(x, RowFromTop(row)))));

    PieceShape CreateEarth() =>
        new(PieceShape.Material.Earth, PieceShape.WriteCells(Columns, Rows, (x, row) => HasCell(x, RowFromTop(row))), Side);

    /// <summary>Creates the model of the main reward. It becomes visible where the player digs. Only decorations have a model.</summary>
    Panel CreateReward(ItemStack? reward)
    {
        // Hides the parts of the model that aren't under the grass.
        var outline = new ShapeImage { Shape = CreateEarth() with { Gap = 5 }, Color = Color.Clear, TakesPointers = false };
        var panel = new Panel { With = [outline, new Mask()] };
        if (reward is { stackType: StackType.FarmDecor } decoration)
            new NewestLoad().Show(this, App.Assets.BuildAsync(decoration.decorData.view.guid),
                show: model => panel.Add(new BuriedView(model, Rect.Size).On(Anchor.Center)),
                discard: model => model.Destroy()).Forget();
        return panel;
    }

    bool HasCell(int x, int y) => (_field.rowMasks[y] >> x & 1) != 0;

    /// <summary>Converts a row that counts from the bottom into one that counts from the top, as on screen and in shapes, or the other way round.</summary>
    int RowFromTop(int row) => Rows - 1 - row;
}
