namespace Corvane.Gui.Games;

/// <summary>One cell of a puzzle board, with the tile in it. The view itself stays in place, only its content moves.</summary>
/// <remarks>
/// A tile that moves to another cell is shown by that cell's view afterwards. An effect, such as a soap bubble, belongs to the cell, not to the tile.
/// Equal tiles that touch are drawn as one block while they move together. The <see cref="TileJoints"/> tell each cell which sides are joined.
/// BlastTileView.Motion.cs animates the tile.
/// </remarks>
public sealed partial class BlastTileView : UIComponent, IDataView<BlastTile>, IPointerEnter, IPointerExit
{
    readonly BlastBoard _board;

    /// <summary>Contains everything that moves with the tile.</summary>
    readonly Panel _container = new Panel().In(Anchor.Fill);

    /// <summary>Fades the container.</summary>
    readonly CanvasGroup _canvasGroup = new();

    readonly ShapeImage _ground = CreateGround();
    readonly TileBubble _bubble;

    /// <summary>The value of a bonus, or a multiplier that belongs to another tile of the block. Null until the cell needs it for the first time.</summary>
    Label? _counter;

    /// <summary>The cell's own multiplier. Null until the cell needs it for the first time.</summary>
    Badge? _booster;

    /// <summary>Whether the effect belongs to another tile of the block, and is shown here because it also applies to this tile.</summary>
    bool _isEffectShared;

    /// <summary>The sides on which the tile is drawn as one block with its neighbours.</summary>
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

    /// <summary>The effect in the cell, or null if there is none.</summary>
    public BlastTileEffectData? EffectData { get; private set; }

    /// <summary>Whether the tile is highlighted, because a click would remove it.</summary>
    public bool IsLit
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ShowGround();
        }
    }

    /// <summary>The icon of the tile. It is hidden after a copy of it has started to fly to a goal or counter.</summary>
    public Image Icon { get; } = new() { KeepsAspect = true, TakesPointers = false, Rect = { Anchor = Anchor.Center } };

    float Cell => _board.Grid.CellSize.X;

    /// <summary>The configuration of the tile, or null if the cell is empty.</summary>
    BlastTileData? Data => _board.Level?.GetTileData(Tile);

    /// <summary>Shows a tile together with its effect.</summary>
    public void SetData(BlastTile tile)
    {
        // The tile comes first, because it decides whether the effect may show a number.
        SetTileData(tile);
        SetEffect(_board.Level?.GetTileEffectData(tile), fade: false);
    }

    /// <summary>Shows another tile, but keeps the effect of the cell.</summary>
    public void SetTileData(BlastTile tile)
    {
        // The new tile may belong to another block.
        if (_isEffectShared)
            SetEffect(null, fade: false);
        Tile = tile;
        // A moving tile must not jump to its place.
        if (!IsMoving)
            Rest();
        var data = Data;
        _ground.Enabled = data != null;
        ShowGround();
        BlastTileLook.ShowIcon(Icon, data, tile.State, Cell);
        // The number is paler if the cell already has an effect.
        SetCounter(data is BlastBonusTileData bonus ? GlobalKeys.PlusValue[bonus.Amount] : null, isPale: EffectData != null);
        SetTutorialTintActive(false);
        _board.Joints.Invalidate();
    }

    /// <summary>Shows an effect on the tile: a soap bubble over it, or a multiplier.</summary>
    /// <param name="effectData">The effect, or null for none.</param>
    /// <param name="fade">Whether the effect belongs to another tile of the block. A multiplier is then shown as a pale number, otherwise as a badge.</param>
    public void SetEffect(BlastTileEffectData? effectData, bool fade)
    {
        EffectData = effectData;
        _isEffectShared = fade;
        _bubble.Show(effectData is BlastBubbleEffectData, Cell);
        LString? multiplier = effectData is BlastMultiplierBoosterData booster ? GlobalKeys.XValueMerged[booster.multiplier] : null;
        ShowBooster(fade ? null : multiplier);
        // A bonus tile shows its own value instead.
        if (Data is not BlastBonusTileData)
            SetCounter(fade ? multiplier : null, isPale: true);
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

    /// <param name="text">The number on the tile, or null to hide it.</param>
    void SetCounter(LString? text, bool isPale)
    {
        _counter?.Object.Active = text != null;
        if (text == null)
            return;
        _counter ??= _container.Object.AddChild(Lettering.Outlined("", .3f * Cell, Tone.Sky.Ink));
        _counter.Text = text.ToString();
        _counter.Color = Palette.White.Fade(isPale ? .8f : 1);
        _counter.Rect.Position = new Vector2(.26f, -.23f) * Cell;
    }

    /// <param name="text">The multiplier, or null to hide its badge.</param>
    void ShowBooster(LString? text)
    {
        _booster?.Object.Active = text != null;
        if (text == null)
            return;
        _booster ??= _container.Object.AddChild(new Badge("", Tone.Honey, .24f * Cell));
        // The badge has grown when its multiplier was used.
        _booster.Object.Scale = Vector3.One;
        _booster.Text = text.ToString();
        _booster.Rect.Position = new Vector2(.22f, -.2f) * Cell;
    }
}
