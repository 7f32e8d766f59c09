namespace Corvane.Gui.Games;

/// <summary>The board of a puzzle level, with its frame and tiles. The <see cref="BlastScreen"/> decides what a click does.</summary>
/// <remarks>BlastBoard.Moves.cs animates how tiles are removed or swapped, and <see cref="BlastSettling"/> how the gaps are filled.</remarks>
public sealed partial class BlastBoard : UIComponent
{
    /// <summary>The width of the frame around the tiles, in UI units.</summary>
    const float Frame = 24;

    /// <summary>The maximum size of a cell, in UI units. Only small boards reach it.</summary>
    const float LargestCell = 136;

    /// <summary>Contains the tiles and the frame around them. It is as large as all tiles together.</summary>
    readonly Panel _tray = new();

    readonly ShapeImage _well = new WellShape(Color.Hex(0x8A5A36), Color.Hex(0x5E3A20), 24, 7).Drawn();

    /// <summary>The cells, column by column, each from the bottom up. This is the order of <see cref="BlastField.TilesAndPositions"/>.</summary>
    readonly SimpleList _cells;

    readonly CanvasLock _fieldLock;

    /// <summary>The area that the tiles may fill, see <see cref="Arrange"/>.</summary>
    RectF _table;

    public BlastBoard()
    {
        var taps = new CanvasGroup();
        _fieldLock = new(taps);
        _cells = new()
        {
            prefab = () => new BlastTileView(this),
            With = [Grid, taps],
            OnClickItem = index => Clicked?.Invoke(GetPosition(index))
        };
        var frame = new WoodPanel(40).In(Anchor.Fill, new(-Frame, -Frame, -Frame, -Frame - WoodPanelShape.Lip));
        // Hides new tiles until they have dropped into the frame.
        var opening = new Panel { With = [new Mask()], Children = [_cells.In(Anchor.Fill)] }.In(Anchor.Fill);
        _tray.Add(frame, _well.In(Anchor.Fill, -8), opening);
        Joints = new(this);
        With = [Joints];
        this.In(Anchor.Fill);
        Children = [_tray];
    }

    public Action<Vector2Int>? Clicked { get; init; }

    /// <summary>The level that the board shows. It may already contain the result of a move that is still being animated.</summary>
    /// <remarks>Setting it changes nothing on the screen. Afterwards, animate the difference or call <see cref="UpdateField"/>.</remarks>
    public BlastLevel? Level { get; set; }

    public Grid Grid { get; } = new() { FillsColumnsFirst = true, StartCorner = default, Align = default };

    /// <summary>Whether the <see cref="BlastScreen"/> is animating a move. Tiles that join others during that time grow for a moment.</summary>
    public bool IsMoving { get; set; }

    /// <summary>Whether the board ignores clicks, for example during an animation.</summary>
    public bool IsLocked => _fieldLock.Locked;

    /// <summary>The area behind the tiles. Messages and purchased moves appear at its centre.</summary>
    public UIRect Middle => _well.Rect;

    internal TileJoints Joints { get; }

    /// <summary>The number of cells in each column on the screen.</summary>
    int Rows => Grid.Rows ?? 1;

    public LockInstance Lock() => _fieldLock.Lock();

    /// <summary>Fits the board into an area.</summary>
    /// <param name="table">The area, in UI units from the top left of the <see cref="YardScreen{T}.Sheet"/>.</param>
    public void Arrange(RectF table)
    {
        if (_table == table)
            return;
        _table = table;
        UpdateField();
    }

    /// <summary>Shows the current state of the level without animation. The board is empty if the level hasn't started.</summary>
    public void UpdateField()
    {
        if (Level is not { IsStarted: true, field: { } field } level)
        {
            _cells.Clear();
            return;
        }
        UpdateGrid(field);
        _cells.SetData(field.TilesAndPositions.Select(cell => cell.tile));
        if (level.AnyBoosters)
            ShowBoosters(level, field);
    }

    /// <summary>Returns the view of a cell, or null for a position outside the board.</summary>
    public BlastTileView? GetView(Vector2Int position) =>
        Level?.field is { } field && field.InField(position.x, position.y) ? _cells.GetElement<BlastTileView>(GetIndex(position)) : null;

    /// <summary>Highlights the block that a click on this cell would remove. Null ends the highlight.</summary>
    public void PointAt(BlastTileView? view)
    {
        List<Vector2Int> block = view != null && Level is { moves: > 0 } level ? level.GetBlock(GetPosition(_cells.IndexOf(view))) : [];
        foreach (var (_, cell) in Level?.field?.TilesAndPositions ?? [])
            GetView(cell)?.IsLit = block.Contains(cell);
    }

    /// <summary>Darkens all tiles for a tutorial, or restores their colours. The tutorial then restores single tiles, to highlight them.</summary>
    public void SetTutorialTintActive(bool active, Color? color = null)
    {
        foreach (var view in _cells.Elements<BlastTileView>())
            view.SetTutorialTintActive(active, color);
    }

    // Positions count rows from the top, but the list of cells begins at the bottom of each column.

    int GetIndex(Vector2Int position) => position.x * Rows + (Rows - 1 - position.y);

    Vector2Int GetPosition(int index) => new(index / Rows, Rows - 1 - index % Rows);

    /// <summary>Makes the cells as large as the available area allows, and places them in its middle.</summary>
    void UpdateGrid(BlastField field)
    {
        float cell = MathF.Floor(MathF.Min(LargestCell, MathF.Min(_table.Width / field.width, _table.Height / field.height)));
        Grid.CellSize = new(cell);
        Grid.Rows = field.height;
        _tray.Sized(field.width * cell, field.height * cell).On(Anchor.TopLeft, _table.Center.X, _table.Center.Y);
    }

    /// <summary>Shows boosters on all tiles of their block, because they apply to all. If a block has several, shows the highest multiplier.</summary>
    void ShowBoosters(BlastLevel level, BlastField field)
    {
        foreach (var (tile, position) in field.TilesAndPositions)
        {
            if (level.GetTileEffectData(tile) is not BlastMultiplierBoosterData booster)
                continue;
            List<Vector2Int> block = [];
            field.CollectSameNeighbors(tile.Id, position, block);
            foreach (var view in block.Select(GetView).OfType<BlastTileView>())
                if (Replaces(booster, view.EffectData))
                    view.SetEffect(booster, fade: true);
        }
    }

    /// <summary>Returns whether a tile shows the booster of another tile in its block instead of its own effect. Soap bubbles stay.</summary>
    static bool Replaces(BlastMultiplierBoosterData booster, BlastTileEffectData? own) =>
        own == null || own is BlastMultiplierBoosterData other && other.multiplier < booster.multiplier;
}
