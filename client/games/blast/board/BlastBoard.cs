namespace Corvane.Gui.Games;

/// <summary>The board of a puzzle level, with its frame and tiles. Animates changes. The <see cref="BlastScreen"/> decides what a click does.</summary>
public sealed partial class BlastBoard : UIComponent, ILateUpdate
{
    /// <summary>The width of the frame around the tiles, in UI units.</summary>
    const float Frame = 24;

    /// <summary>The maximum size of a cell, in UI units. Only small boards reach it.</summary>
    const float LargestCell = 136;

    /// <summary>The eight neighbours of a cell, and the sides on which they are.</summary>
    static readonly (int X, int Y, PieceTileShape.Sides Side)[] Neighbours =
    [
        (-1, -1, PieceTileShape.Sides.TopLeft), (0, -1, PieceTileShape.Sides.Top), (1, -1, PieceTileShape.Sides.TopRight),
        (-1, 0, PieceTileShape.Sides.Left), (1, 0, PieceTileShape.Sides.Right),
        (-1, 1, PieceTileShape.Sides.BottomLeft), (0, 1, PieceTileShape.Sides.Bottom), (1, 1, PieceTileShape.Sides.BottomRight),
    ];

    /// <summary>Contains the tiles and the frame around them. It is as large as all tiles together.</summary>
    readonly Panel _tray = new();

    readonly ShapeImage _well = new WellShape(Color.Hex(0x8A5A36), Color.Hex(0x5E3A20), 24, 7).Drawn();
    readonly SimpleList _field;
    readonly CanvasLock _fieldLock;
    RectF _table;

    /// <summary>Whether tiles have changed or moved, so that the joints between them must be updated.</summary>
    bool _areJointsOutdated;

    public BlastBoard()
    {
        var taps = new CanvasGroup();
        _fieldLock = new(taps);
        _field = new()
        {
            prefab = () => new BlastTileView(this),
            With = [Grid, taps],
            OnClickItem = index => Clicked?.Invoke(GetPosition(index))
        };
        _tray.Add(
            new WoodPanel(40).In(Anchor.Fill, new(-Frame, -Frame, -Frame, -Frame - WoodPanelShape.Lip)),
            _well.In(Anchor.Fill, -8),
            new Panel { With = [new Mask()], Children = [_field.In(Anchor.Fill)] }.In(Anchor.Fill));
        this.In(Anchor.Fill);
        Children = [_tray];
    }

    public Action<Vector2Int>? Clicked { get; init; }

    /// <summary>The level that the board shows. It may already contain the result of a move that is still being animated.</summary>
    /// <remarks>Moves are animated, so setting it updates nothing. Otherwise, call <see cref="UpdateField"/>, or <see cref="Show"/> for a new size.</remarks>
    public BlastLevel? Level { get; set; }

    /// <summary>The layout of the cells: column by column, each from the bottom up, in the order of <see cref="BlastField.TilesAndPositions"/>.</summary>
    public Grid Grid { get; } = new() { FillsColumnsFirst = true, StartCorner = default, Align = default };

    public bool IsMoving { get; set; }

    /// <summary>Whether the board ignores clicks, for example during an animation.</summary>
    public bool IsLocked => _fieldLock.Locked;

    /// <summary>The area behind the tiles. Messages and purchased moves appear at its centre.</summary>
    public UIRect Middle => _well.Rect;

    public LockInstance Lock() => _fieldLock.Lock();

    /// <param name="table">The area, in UI units from the top left of the <see cref="YardScreen{T}.Sheet"/>.</param>
    public void Arrange(RectF table)
    {
        if (_table == table)
            return;
        _table = table;
        Show();
    }

    /// <summary>Shows the current level without animation, even if its size has changed.</summary>
    public void Show()
    {
        UpdateGrid();
        UpdateField();
    }

    /// <summary>Shows all tiles of the level without animation.</summary>
    public void UpdateField()
    {
        if (Level is not { IsStarted: true, field: { } field })
        {
            _field.Clear();
            return;
        }
        _field.SetData(field.TilesAndPositions.Select(cell => cell.tile));
        ShowBoosters(field);
    }

    public BlastTileView? GetView(Vector2Int position) =>
        Level?.field is { } field && field.InField(position.x, position.y)
            ? _field.GetElement<BlastTileView>(GetIndex(position, field.height))
            : null;

    /// <summary>Requests an update of the joints between tiles. Called when a tile changes, or starts or ends a movement.</summary>
    public void InvalidateJoints() => _areJointsOutdated = true;

    /// <summary>Highlights the block that a click would remove.</summary>
    /// <param name="view">The cell under the pointer, or null to end the highlight.</param>
    public void PointAt(BlastTileView? view)
    {
        List<Vector2Int> block = view != null && Level is { moves: > 0 } level ? level.GetBlock(GetPosition(_field.IndexOf(view))) : [];
        foreach (var (_, cell) in Level?.field?.TilesAndPositions ?? [])
            GetView(cell)?.IsLit = block.Contains(cell);
    }

    /// <summary>Darkens all tiles for a tutorial, or restores their colours. The tutorial then restores single tiles, to highlight them.</summary>
    public void SetTutorialTintActive(bool active, Color? color = null)
    {
        foreach (var view in _field.Elements<BlastTileView>())
            view.SetTutorialTintActive(active, color);
    }

    /// <summary>Updates which tiles are joined. Equal tiles that touch are drawn as one block, unless one of them moves on its own.</summary>
    public void LateUpdate()
    {
        if (!_areJointsOutdated || Level?.field is not { } field)
            return;
        _areJointsOutdated = false;
        foreach (var (_, position) in field.TilesAndPositions)
            if (GetView(position) is { } view)
                view.ShowJoints(PieceTileShape.Whole(GetJoints(view, position)), animates: IsMoving);
    }

    /// <summary>Returns the index of a cell in the list of all cells. <see cref="GetPosition"/> is the reverse.</summary>
    static int GetIndex(Vector2Int position, int height) => position.x * height + (height - 1 - position.y);

    Vector2Int GetPosition(int index)
    {
        int height = Grid.Rows ?? 1;
        return new(index / height, height - 1 - index % height);
    }

    /// <summary>Returns the sides on which a tile is drawn as one block with its neighbours.</summary>
    PieceTileShape.Sides GetJoints(BlastTileView view, Vector2Int position)
    {
        var joints = PieceTileShape.Sides.None;
        foreach (var (x, y, side) in Neighbours)
            if (GetView(position + new Vector2Int(x, y)) is { } other && view.IsJoined(other))
                joints |= side;
        return joints;
    }

    /// <summary>Computes the size of the cells, and places them in the middle of the available area.</summary>
    void UpdateGrid()
    {
        if (Level is not { IsStarted: true, field: { } field })
            return;
        float cell = MathF.Floor(MathF.Min(LargestCell, MathF.Min(_table.Width / field.width, _table.Height / field.height)));
        Grid.CellSize = new(cell);
        Grid.Rows = field.height;
        _tray.Around(_table.Center.X, _table.Center.Y, field.width * cell, field.height * cell);
    }

    /// <summary>Shows boosters on all tiles of their block, because they apply to all. If a block has several, shows the highest multiplier.</summary>
    void ShowBoosters(BlastField field)
    {
        if (Level is not { AnyBoosters: true } level)
            return;
        var group = new List<Vector2Int>();
        foreach (var (tile, position) in field.TilesAndPositions)
        {
            if (level.GetTileEffectData(tile) is not BlastMultiplierBoosterData booster)
                continue;
            group.Clear();
            field.CollectSameNeighbors(tile.Id, position, group);
            foreach (var view in group.Select(GetView).OfType<BlastTileView>())
            {
                bool hasLowerBooster = view.EffectData is BlastMultiplierBoosterData shown && shown.multiplier < booster.multiplier;
                if (view.EffectData == null || hasLowerBooster)
                    view.SetEffect(booster, fade: true);
            }
        }
    }
}
