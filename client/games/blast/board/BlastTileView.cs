using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>
/// One cell of a puzzle board. The view itself never moves: its container does, and when a piece has come to rest in another
/// cell, the view there shows it. A soap bubble stays in its cell.
/// </summary>
/// <remarks>Pieces that touch look like one block as long as they move together; <see cref="BlastScreen"/> tells each cell which sides are joined.</remarks>
public sealed partial class BlastTileView : UIComponent, IDataView<BlastTile>, IPointerEnter, IPointerExit
{
    /// <summary>Shares of the cell: pictures of pieces, and of a bed's first and last state.</summary>
    const float IconShare = .875f, BonusShare = .82f, SproutShare = .59f, RipeShare = .89f;

    /// <summary>Pictures stand a little above the middle, because the lip takes room below.</summary>
    const float Lift = .036f;

    readonly BlastBoard _board;
    readonly CanvasGroup _canvasGroup = new();
    readonly Panel _container = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly ShapeImage _ground = Cover();
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false, Rect = { Anchor = Anchor.Center } };
    readonly ShapeImage _bubble = new() { TakesPointers = false, Rect = { Anchor = Anchor.Center }, Object = { Active = false } };

    /// <summary>Few cells ever have one.</summary>
    Label? _counter;

    Badge? _booster;
    Color _tint = Color.White;
    PieceTileShape.Sides _joints;

    /// <summary>What it shows lies on another cell.</summary>
    bool _isPreview;

    public BlastTileView(BlastBoard board)
    {
        _board = board;
        With = [new TouchArea()];
        Children = [_container];
        _container.Object.Add(_canvasGroup);
        _container.Add(_ground, _icon, _bubble);
    }

    public BlastTile Tile { get; private set; }

    public BlastTileEffectData? EffectData { get; private set; }

    /// <summary>The pointer is over its block.</summary>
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

    /// <summary>Its picture, which may fly off while the rest of it vanishes.</summary>
    public Image Icon => _icon;

    float Cell => _board.Grid.CellSize.X;

    BlastTileData? Data => _board.Level?.GetTileData(Tile);

    /// <summary>Shows the piece and what lies over the cell.</summary>
    public void SetData(BlastTile tile)
    {
        SetTileData(tile);
        SetEffect(_board.Level?.GetTileEffectData(tile), fade: false);
    }

    /// <summary>Shows another piece below the same effect.</summary>
    public void SetTileData(BlastTile tile)
    {
        Tile = tile;
        if (_isPreview)
            SetEffect(null, fade: false);
        if (_tween is not { IsRunning: true })
            Rest();
        var data = Data;
        _ground.Enabled = data != null;
        _icon.Show(data is null or BlastBoxObstacleTileData ? null : data.GetIcon(tile.State).GetSprite());
        float share = data switch
        {
            BlastBonusTileData => BonusShare,
            BlastGardenBedTileData { states.Length: > 1 and var states } => float.Lerp(SproutShare, RipeShare, MathF.Sqrt(tile.State / (states - 1f))),
            _ => IconShare,
        };
        _icon.Rect.Size = new(share * Cell);
        _icon.Rect.Position = data is BlastBonusTileData ? new(-.04f * Cell, .08f * Cell) : new(0, Lift * Cell);
        ShowGround();
        SetCounter(data is BlastBonusTileData bonus ? GlobalKeys.PlusValue[bonus.Amount] : null);
        SetTutorialTintActive(false);
        _board.PartPieces();
    }

    /// <param name="effectData">What lies over the cell, if anything.</param>
    /// <param name="fade">It lies on another cell of the same block, but counts here too.</param>
    public void SetEffect(BlastTileEffectData? effectData, bool fade)
    {
        (EffectData, _isPreview) = (effectData, fade);
        _bubble.Object.Active = effectData is BlastBubbleEffectData;
        if (_bubble.Object.Active)
        {
            _bubble.Shape = new SoapShape(MathF.Round(.455f * Cell));
            _bubble.Rect.Position = new(0, Lift * Cell);
            _bubble.Object.Scale = Vector3.One;
            _bubble.Color = Color.White;
        }
        var multiplier = effectData as BlastMultiplierBoosterData;
        ShowBooster(fade ? null : multiplier);
        if (Data is not BlastBonusTileData)
            SetCounter(fade && multiplier != null ? GlobalKeys.XValueMerged[multiplier.multiplier] : null);
    }

    /// <summary>A lesson darkens the board, but for the cells that it speaks of.</summary>
    public void SetTutorialTintActive(bool active, Color? color = null)
    {
        var tint = active ? color ?? Color.Hex(0x9A93A8) : Color.White;
        if (_tint == tint)
            return;
        _tint = tint;
        _ground.Color = _icon.Color = _bubble.Color = tint;
    }

    public void PlayRemoveSound() =>
        (EffectData != null ? SoundConfig.C.removeBoosterTile : Data is BlastBonusTileData ? SoundConfig.C.removeBonusTile : SoundConfig.C.removeTile).PlayOnceInUI();

    public void OnPointerEnter(PointerEvent e) => _board.PointAt(this);

    public void OnPointerExit(PointerEvent e) => _board.PointAt(null);

    /// <summary>Both belong to one block, and nothing parts them at the moment.</summary>
    public bool IsJoined(BlastTileView other) => Tile.Id == other.Tile.Id && _fall == other._fall && !_isAlone && !other._isAlone && Data is BlastScoreTileData;

    /// <summary>Shows where its block goes on.</summary>
    /// <param name="joints">The joined sides.</param>
    /// <param name="isNews">Whatever has just come to it is seen to snap in.</param>
    public void ShowJoints(PieceTileShape.Sides joints, bool isNews)
    {
        if (_joints == joints)
            return;
        bool isJoining = (joints & ~_joints) != 0;
        _joints = joints;
        ShowGround();
        if (isNews && isJoining && _fall == default)
            Snap();
    }

    static ShapeImage Cover() => new() { TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };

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

    void SetCounter(LString? text)
    {
        if (text == null)
        {
            _counter?.Object.Active = false;
            return;
        }
        if (_counter == null)
            _container.Add(_counter = Lettering.Outlined("", .3f * Cell, Tone.Sky.Ink));
        _counter.Object.Active = true;
        _counter.Text = text.ToString();
        _counter.Color = Palette.White.Fade(EffectData != null ? .8f : 1);
        _counter.Rect.Position = new Vector2(.26f, -.23f) * Cell;
    }

    void ShowBooster(BlastMultiplierBoosterData? booster)
    {
        _booster?.Object.Active = booster != null;
        if (booster == null)
            return;
        if (_booster == null)
            _container.Add(_booster = new Badge("", Tone.Honey, .24f * Cell));
        _booster.Object.Active = true;
        _booster.Object.Scale = Vector3.One;
        _booster.Text = GlobalKeys.XValueMerged[booster.multiplier].ToString();
        _booster.Rect.Position = new Vector2(.22f, -.2f) * Cell;
    }
}
