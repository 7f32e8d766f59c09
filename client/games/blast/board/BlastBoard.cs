using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>The pieces of a level in their frame. It shows what it is given, and how one board becomes the next; what a tap does is decided by the round that is played on it.</summary>
public sealed partial class BlastBoard : UIComponent, ILateUpdate
{
    /// <summary>Around the pieces.</summary>
    const float Frame = 24;

    /// <summary>Small boards have larger pieces, but not much larger.</summary>
    const float LargestCell = 136;

    readonly WoodPanel _frame = new(40);
    readonly ShapeImage _well = new() { Shape = new WellShape(Color.Hex(0x8A5A36), Color.Hex(0x5E3A20), 24, 7), TakesPointers = false };
    readonly Panel _cells = new() { With = [new Mask()] };
    readonly SimpleList _field;
    readonly CanvasLock _fieldLock;
    RectF _table;

    /// <summary>Joints have to be found anew.</summary>
    bool _isParted;

    public BlastBoard()
    {
        var taps = new CanvasGroup();
        _fieldLock = new(taps);
        _field = new() { prefab = () => new BlastTileView(this), With = [Grid, taps], Rect = { Anchor = Anchor.Fill, Margins = 0 }, OnClickItem = index => Clicked?.Invoke(GetPosition(index)) };
        _cells.Add(_field);
        (Rect.Anchor, Rect.Margins) = (Anchor.Fill, 0);
        this.Add(_frame, _well, _cells);
    }

    /// <summary>A cell was tapped.</summary>
    public Action<Vector2Int>? Clicked { get; init; }

    /// <summary>What it shows. It may hold the final board while the pieces are still on their way there.</summary>
    public BlastLevel? Level { get; set; }

    /// <summary>Where the cells lie: column by column, each from the bottom up, as <see cref="BlastField.TilesAndPositions"/> has them.</summary>
    public Grid Grid { get; } = new() { FillsColumnsFirst = true, StartCorner = default, Align = default };

    /// <summary>A move is being shown.</summary>
    public bool IsMoving { get; set; }

    /// <summary>Nobody can tap it: something of it still moves.</summary>
    public bool IsLocked => _fieldLock.Locked;

    /// <summary>For what is said over it, or flies from it.</summary>
    public UIRect Middle => _well.Rect;

    public LockInstance Lock() => _fieldLock.Lock();

    /// <summary>Gives it other room.</summary>
    /// <param name="table">In the drawing that it lies in.</param>
    public void Arrange(RectF table)
    {
        if (_table == table)
            return;
        _table = table;
        Show();
    }

    /// <summary>Shows the level as it is, also one of another size.</summary>
    public void Show()
    {
        UpdateGrid();
        UpdateField();
    }

    /// <summary>Shows all pieces as they are.</summary>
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
        Level?.field is { } field && field.InField(position.x, position.y) ? _field.GetElement<BlastTileView>(field.height * (position.x + 1) - position.y - 1) : null;

    /// <summary>Something in a cell has changed, or begins or ends a movement.</summary>
    public void PartPieces() => _isParted = true;

    /// <summary>The pointer is over a cell, or over none. The block that a tap would take is lit.</summary>
    public void PointAt(BlastTileView? view)
    {
        var group = new List<Vector2Int>();
        if (view != null && Level is { IsStarted: true, moves: > 0, field: { } field } level && GetPosition(_field.IndexOf(view)) is var position && level.CanRemove(field[position], position))
            if (level.GetTileData(position) is BlastBonusTileData)
                group.Add(position);
            else
                field.CollectSameNeighbors(field[position].Id, position, group);
        foreach (var (_, cell) in Level?.field?.TilesAndPositions ?? [])
            GetView(cell)?.IsLit = group.Contains(cell);
    }

    /// <summary>Darkens all pieces, or none, for a lesson that speaks of some.</summary>
    public void SetTutorialTintActive(bool active, Color? color = null)
    {
        foreach (var view in _field.Elements<BlastTileView>())
            view.SetTutorialTintActive(active, color);
    }

    /// <summary>Equal pieces that touch and don't move against each other are one block.</summary>
    public void LateUpdate()
    {
        if (!_isParted || Level?.field is not { } field)
            return;
        _isParted = false;
        foreach (var (_, position) in field.TilesAndPositions)
        {
            if (GetView(position) is not { } view)
                continue;
            var joints = PieceTileShape.Sides.None;
            int side = 1;
            for (int y = -1; y <= 1; y++)
                for (int x = -1; x <= 1; x++)
                {
                    if (x == 0 && y == 0)
                        continue;
                    if (GetView(position + new Vector2Int(x, y)) is { } other && view.IsJoined(other))
                        joints |= (PieceTileShape.Sides)side;
                    side <<= 1;
                }
            view.ShowJoints(PieceTileShape.Whole(joints), isNews: IsMoving);
        }
    }

    Vector2Int GetPosition(int index)
    {
        int height = Grid.Rows ?? 1;
        return new(index / height, height - 1 - index % height);
    }

    /// <summary>Lays the frame around the cells.</summary>
    void UpdateGrid()
    {
        if (Level is not { IsStarted: true, field: { } field })
            return;
        float cell = MathF.Floor(MathF.Min(LargestCell, MathF.Min(_table.Width / field.width, _table.Height / field.height)));
        (Grid.CellSize, Grid.Rows) = (new(cell), field.height);
        var size = new Vector2(field.width, field.height) * cell;
        var corner = _table.Center - size / 2;
        _frame.At(corner.X - Frame, corner.Y - Frame, size.X + 2 * Frame, size.Y + 2 * Frame + 12);
        _well.At(corner.X - 8, corner.Y - 8, size.X + 16, size.Y + 16);
        _cells.At(corner.X, corner.Y, size.X, size.Y);
    }

    /// <summary>A booster counts for all of its block, and each cell says so. Where two meet, the better one is shown.</summary>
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
            foreach (var cell in group)
                if (GetView(cell) is { } view && (view.EffectData == null || view.EffectData is BlastMultiplierBoosterData shown && shown.multiplier < booster.multiplier))
                    view.SetEffect(booster, fade: true);
        }
    }
}
