namespace Corvane.Gui.Games;

/// <summary>One cell of a puzzle board, with the tile in it. The view itself stays in place, only its content moves.</summary>
/// <remarks>
/// A tile that moves to another cell is shown by that cell's view afterwards. Equal tiles that touch are drawn as one block while they move together:
/// the <see cref="TileJoints"/> tell each cell which sides are joined. BlastTileView.Effect.cs shows what lies on the tile, such as a soap bubble,
/// and BlastTileView.Motion.cs animates the tile.
/// </remarks>
public sealed partial class BlastTileView : UIComponent, IDataView<BlastTile>, IPointerEnter, IPointerExit
{
    readonly BlastBoard _board;

    /// <summary>Contains everything that moves with the tile. The canvas group fades it.</summary>
    readonly Panel _container = new Panel().In(Anchor.Fill);
    readonly CanvasGroup _canvasGroup = new();

    readonly ShapeImage _ground = CreateGround();
    PieceTileShape.Sides _joints;

    public BlastTileView(BlastBoard board)
    {
        _board = board;
        _bubble = new(this, Icon);
        With = [new TouchArea()];
        Children = [_container];
        _container.Object.Add(_canvasGroup);
        _container.Add(_ground, Icon, _bubble.Picture);
    }

    public BlastTile Tile { get; private set; }

    /// <summary>Whether the tile is highlighted, because a click would remove it.</summary>
    public bool IsLit
    {
        get;
        set
        {
            field = value;
            ShowGround();
        }
    }

    /// <summary>The icon of the tile. It is hidden when the tile is removed and a copy of the icon flies to a goal or counter.</summary>
    public Image Icon { get; } = new() { KeepsAspect = true, TakesPointers = false, Rect = { Anchor = Anchor.Center } };

    float Cell => _board.Grid.CellSize.X;

    /// <summary>The configuration of the tile, or null if the cell is empty.</summary>
    BlastTileData? Data => _board.Level?.GetTileData(Tile);

    /// <summary>Shows a tile together with its effect.</summary>
    public void SetData(BlastTile tile)
    {
        SetTileData(tile);
        SetEffect(_board.Level?.GetTileEffectData(tile), fade: false);
    }

    /// <summary>Shows another tile, but keeps the effect of the cell.</summary>
    public void SetTileData(BlastTile tile)
    {
        Tile = tile;
        // A moving tile must not jump to its place.
        if (!IsMoving)
            Rest();
        ShowGround();
        BlastTileLook.ShowIcon(Icon, Data, tile.State, Cell);
        UpdateEffect();
        SetTutorialTintActive(false);
        _board.Joints.Invalidate();
    }

    /// <summary>Darkens the tile for a tutorial, or restores its colour.</summary>
    /// <param name="color">The colour to multiply the tile by, or null for the default.</param>
    public void SetTutorialTintActive(bool active, Color? color = null) =>
        _ground.Color = Icon.Color = _bubble.Picture.Color = active ? color ?? Color.Hex(0x9A93A8) : Color.White;

    public void PlayRemoveSound()
    {
        var sounds = SoundConfig.C;
        var sound = EffectData != null ? sounds.removeBoosterTile : Data is BlastBonusTileData ? sounds.removeBonusTile : sounds.removeTile;
        sound.PlayOnceInUI();
    }

    public void OnPointerEnter(PointerEvent e) => _board.PointAt(this);

    public void OnPointerExit(PointerEvent e) => _board.PointAt(null);

    /// <summary>Returns whether two neighbouring tiles are drawn as one block. They must be equal, and stand still or fall together.</summary>
    public bool IsJoined(BlastTileView other) => _path == other._path && Tile.Id == other.Tile.Id && Data is BlastScoreTileData;

    /// <summary>Shows on which sides the tile is joined to others of its block.</summary>
    /// <param name="animates">Whether to enlarge the icon for a moment if another side is joined now.</param>
    public void ShowJoints(PieceTileShape.Sides joints, bool animates)
    {
        if (_joints == joints)
            return;
        bool isJoining = (joints & ~_joints) != 0;
        _joints = joints;
        ShowGround();
        if (animates && isJoining && !IsFalling)
            Snap();
    }

    static ShapeImage CreateGround() => new ShapeImage { TakesPointers = false }.In(Anchor.Fill);

    void ShowGround() => _ground.Shape = BlastTileLook.GetShape(Data, Tile.State, Cell, _joints, IsLit);
}
