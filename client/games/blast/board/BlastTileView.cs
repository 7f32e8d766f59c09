namespace Corvane.Gui.Games;

/// <summary>One cell of a puzzle board, with the tile in it. The view itself stays in place, only its content moves.</summary>
/// <remarks>
/// A tile that moves to another cell is shown by that cell's view afterwards. A soap bubble over a tile doesn't move with the tile.
/// Equal tiles that touch are drawn as one block while they move together. The <see cref="BlastBoard"/> tells each cell which sides are joined.
/// BlastTileView.Motion.cs animates the tile.
/// </remarks>
public sealed partial class BlastTileView : UIComponent, IDataView<BlastTile>, IPointerEnter, IPointerExit
{
    /// <summary>The sizes of icons as shares of the cell: for ordinary tiles, for bonus tiles, and for the first and last state of a garden bed.</summary>
    const float IconShare = .875f, BonusShare = .82f, SproutShare = .59f, RipeShare = .89f;

    /// <summary>How far icons are above the middle of the cell, as a share of its size. The lower edge of the tile takes up some room.</summary>
    const float Lift = .036f;

    readonly BlastBoard _board;
    readonly CanvasGroup _canvasGroup = new();
    readonly Panel _container = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly ShapeImage _ground = CreateGround();
    readonly ShapeImage _bubble = new() { TakesPointers = false, Rect = { Anchor = Anchor.Center }, Object = { Active = false } };

    /// <summary>Shows the value of a bonus or multiplier. Null until the cell needs it for the first time.</summary>
    Label? _counter;

    Badge? _booster;
    PieceTileShape.Sides _joints;

    /// <summary>Whether the multiplier belongs to another tile of the block, which shares it. <see cref="SetEffect"/> was then called with "fade".</summary>
    bool _isPreview;

    public BlastTileView(BlastBoard board)
    {
        _board = board;
        With = [new TouchArea()];
        Children = [_container];
        _container.Object.Add(_canvasGroup);
        _container.Add(_ground, Icon, _bubble);
    }

    public BlastTile Tile { get; private set; }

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

    BlastTileData? Data => _board.Level?.GetTileData(Tile);

    /// <summary>Shows a tile together with its effect, such as a soap bubble.</summary>
    public void SetData(BlastTile tile)
    {
        SetTileData(tile);
        SetEffect(_board.Level?.GetTileEffectData(tile), fade: false);
    }

    /// <summary>Shows another tile, but keeps the effect of the cell, such as a soap bubble.</summary>
    public void SetTileData(BlastTile tile)
    {
        // The new tile may belong to another block.
        if (_isPreview)
            SetEffect(null, fade: false);
        Tile = tile;
        // A moving tile must not jump to its place.
        if (!IsMoving)
            Rest();
        var data = Data;
        _ground.Enabled = data != null;
        ShowGround();
        ShowIcon(data);
        SetCounter(data is BlastBonusTileData bonus ? GlobalKeys.PlusValue[bonus.Amount] : null);
        SetTutorialTintActive(false);
        _board.InvalidateJoints();
    }

    /// <param name="effectData">The effect, or null to show none.</param>
    /// <param name="fade">Whether the effect comes from another tile of the same block. A multiplier is then shown as a number without a badge.</param>
    public void SetEffect(BlastTileEffectData? effectData, bool fade)
    {
        EffectData = effectData;
        _isPreview = fade;
        _bubble.Object.Active = effectData is BlastBubbleEffectData;
        if (_bubble.Object.Active)
        {
            _bubble.Shape = new SoapShape(MathF.Round(.455f * Cell));
            _bubble.Rect.Position = new(0, Lift * Cell);
            // The previous bubble has grown and faded when it burst.
            _bubble.Object.Scale = Vector3.One;
            _bubble.Color = Color.White;
        }
        var multiplier = effectData as BlastMultiplierBoosterData;
        ShowBooster(fade ? null : multiplier);
        // A bonus keeps the number of its own value.
        if (Data is not BlastBonusTileData)
            SetCounter(fade && multiplier != null ? GlobalKeys.XValueMerged[multiplier.multiplier] : null);
    }

    /// <summary>Darkens the tile for a tutorial, or restores its colour.</summary>
    /// <param name="color">The colour to multiply the tile by, or null for the default.</param>
    public void SetTutorialTintActive(bool active, Color? color = null)
    {
        var tint = active ? color ?? Color.Hex(0x9A93A8) : Color.White;
        if (_ground.Color != tint)
            _ground.Color = Icon.Color = _bubble.Color = tint;
    }

    public void PlayRemoveSound()
    {
        var sounds = SoundConfig.C;
        var sound = EffectData != null ? sounds.removeBoosterTile : Data is BlastBonusTileData ? sounds.removeBonusTile : sounds.removeTile;
        sound.PlayOnceInUI();
    }

    public void OnPointerEnter(PointerEvent e) => _board.PointAt(this);

    public void OnPointerExit(PointerEvent e) => _board.PointAt(null);

    /// <summary>Returns whether two neighbouring tiles are drawn as one block. They must be equal and must not be moving separately.</summary>
    public bool IsJoined(BlastTileView other) => MovesWith(other) && Tile.Id == other.Tile.Id && Data is BlastScoreTileData;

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

    /// <summary>Returns the material of a tile that is to be sorted. There are only these five kinds, and each has its own icon.</summary>
    static PieceShape.Material StuffOf(BlastTileData piece) => piece.icon.guid switch
    {
        "tin" => PieceShape.Material.Metal,
        "oldNews" => PieceShape.Material.Paper,
        "peel" => PieceShape.Material.Compost,
        "bulb" => PieceShape.Material.Glass,
        "boot" => PieceShape.Material.Cloth,
        _ => PieceShape.Material.Plain,
    };

    void ShowGround() => _ground.Shape = Data switch
    {
        BlastBoxObstacleTileData => new BoxShape(Tile.State, Cell),
        BlastGardenBedTileData => new BedShape(Cell),
        BlastScoreTileData piece => new PieceTileShape(StuffOf(piece), _joints, Cell) { IsLit = IsLit },
        BlastTileData => new PieceTileShape(PieceShape.Material.Plain, PieceTileShape.Sides.None, Cell) { IsLit = IsLit },
        null => null,
    };

    /// <summary>Shows the icon of the tile. Boxes have none, because they are drawn completely.</summary>
    void ShowIcon(BlastTileData? data)
    {
        Icon.Show(data is null or BlastBoxObstacleTileData ? null : data.GetIcon(Tile.State).GetSprite());
        float share = data switch
        {
            BlastBonusTileData => BonusShare,
            BlastGardenBedTileData { states.Length: > 1 and var states } => float.Lerp(SproutShare, RipeShare, MathF.Sqrt(Tile.State / (states - 1f))),
            _ => IconShare,
        };
        Icon.Rect.Size = new(share * Cell);
        // The icon of a bonus leaves room for the number at the lower right.
        Icon.Rect.Position = data is BlastBonusTileData ? new(-.04f * Cell, .08f * Cell) : new(0, Lift * Cell);
    }

    /// <param name="text">The value of a bonus, or of a multiplier that belongs to another tile of the block. Null hides the counter.</param>
    void SetCounter(LString? text)
    {
        _counter?.Object.Active = text != null;
        if (text == null)
            return;
        _counter ??= _container.Object.AddChild(Lettering.Outlined("", .3f * Cell, Tone.Sky.Ink));
        _counter.Text = text.ToString();
        _counter.Color = Palette.White.Fade(EffectData != null ? .8f : 1);
        _counter.Rect.Position = new Vector2(.26f, -.23f) * Cell;
    }

    void ShowBooster(BlastMultiplierBoosterData? booster)
    {
        _booster?.Object.Active = booster != null;
        if (booster == null)
            return;
        _booster ??= _container.Object.AddChild(new Badge("", Tone.Honey, .24f * Cell));
        _booster.Object.Scale = Vector3.One;
        _booster.Text = GlobalKeys.XValueMerged[booster.multiplier].ToString();
        _booster.Rect.Position = new Vector2(.22f, -.2f) * Cell;
    }
}
