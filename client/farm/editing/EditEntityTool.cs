using Corvane.Gui;
using Corvane.Kit;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Lets the player choose where something shall stand: it follows the pointer from cell to cell until it is placed, put away or left where it was.</summary>
public sealed class EditEntityTool : EditEntityToolBase<EntityPositionUpdate, EditEntityTool.Data>
{
    /// <summary>How far a free place is looked for, in cells.</summary>
    const int SearchRadius = 50;

    /// <summary>The share of the window's height below which the tray and the arrows are.</summary>
    const float LowestInSight = .4f;

    internal static readonly Lkey PlaceFarm = "There is no room here. Choose a free place on the farm.";
    static readonly Lkey FarmFull = "There is no room left on the farm.";
    static readonly Lkey Turn = "Turn";
    static readonly Lkey Store = "Store";
    static readonly Lkey Place = "Place";

    readonly Label _attentionText = Lettering.Plain("", 30);
    readonly Panel _attentionBlock;

    /// <summary>Nothing is turned on its way to a free place.</summary>
    readonly ButtonLock _carrying;

    Vector2 _grabbed;
    bool _startGesture, _canPlace;

    /// <summary>It comes out of the shop or the barn.</summary>
    bool _isNew;

    /// <summary>It doesn't fit anywhere. Null while nobody had to know.</summary>
    bool? _isFarmFull;

    /// <summary>The free place to which it is being carried. It may be taken before it is there.</summary>
    Vector2Int? _goal;

    public EditEntityTool() : base(990)
    {
        FlipButton = AddTool(0, Tone.Sky, "flip", Turn, Flip);
        _carrying = new(FlipButton);
        InventoryButton = AddTool(1, Tone.Honey, "home", Store, () => StopEditing(new EntityPositionUpdate { action = EntityPositionUpdate.Action.ToInventory }));
        CancelButton.Clicked = StopEditing;
        ApplyButton.Clicked = Apply;
        LandButton.Clicked = ShowLand;
        _attentionBlock = new()
        {
            With = [new ShapeImage { Shape = new PlateShape(Palette.White, 30) { HasShadow = true, Line = (Tone.Berry.Face, 5) }, TakesPointers = false }, new Row { Padding = new(28, 12), Gap = 24, Align = new(.5f), FitsWidth = true, FitsHeight = true }],
            Rect = { Anchor = Anchor.Top with { Pivot = new(.5f, 0) }, Position = new(0, 62) },
            Children = [_attentionText, LandButton],
        };
        Tray.Add(_attentionBlock);
    }

    /// <param name="cost">What has to be paid for it; null when the player has it already.</param>
    /// <param name="startGesture">The player is pressing it already, and may go on.</param>
    /// <param name="fromInventory">It was paid for long ago.</param>
    public readonly record struct Data(ItemStack[]? cost = null, bool startGesture = true, bool fromInventory = false);

    /// <summary>What is being placed.</summary>
    public PlayerEntityBehaviour? PlayerEntity => Entity as PlayerEntityBehaviour;

    /// <summary>In the next edit a thing that can't stand where it appears is carried to a free place, also within the farm.</summary>
    public bool PositionFixEnabled { get; set; }

    public RoundButton FlipButton { get; }

    /// <summary>Only decorations can be put away.</summary>
    public RoundButton InventoryButton { get; }

    /// <summary>Leads from a full farm to land that can be opened.</summary>
    public BlockButton LandButton { get; } = new BlockButton(Tone.Sky, radius: 18) { FontSize = 28, Rect = { Size = new(220, 60) } }.Localized(ExpansionBehaviour.Expansion);

    /// <summary>What is cleared already comes first, then what the player may have now. Null when all is open.</summary>
    static ExpansionBehaviour? NextLand => GameScenePlayerMap.Get()?.Expansions.Where(land => land.InProgress || land is { Locked: true, CanBuyExpansion: true })
        .MinBy(land => land.InProgress ? 0 : land.Requirements?.prerequisites.GetRequirement() == null ? 1 : 2);

    protected override void OnStartEditing(Data data)
    {
        var entity = PlayerEntity!;
        Title.Localized(entity.GetName());
        ItemStack[] price = data.fromInventory ? [] : data.cost ?? [];
        ApplyButton.Localized(price.Length > 0 ? GlobalKeys.Buy : Place);
        ApplyButton.Glyph = price.Length > 0 ? null : "check";
        ApplyButton.Icon = price.Length > 0 ? price[0].GetIcon() : null;
        ApplyButton.Price = price.Length > 0 ? $"{price[0].amount:N0}" : "";
        ApplyButton.Tone = price.Any(stack => stack.IsCurrency(CurrencyType.Cash)) ? Tone.Plum : Tone.Leaf;
        InventoryButton.Object.Active = data.cost == null && entity.Data is DecorData;
        entity.SetEditing(true);
        _isFarmFull = null;
        UpdateFit();
        _isNew = data.cost != null || data.fromInventory;
        _startGesture = data.startGesture && WorldController.Touch != null;
        if (_startGesture)
            WorldController.Instance!.SetGestureControl(this);
        else
            Settle();
    }

    protected override void OnStopEditing()
    {
        (PositionFixEnabled, _goal) = (false, null);
        PlayerEntity.Alive()?.SetEditing(false);
    }

    /// <summary>It is grabbed by its roof, by its arrows or a little beside it, too.</summary>
    protected override bool TryHold(Vector2 point)
    {
        var at = WorldController.Instance!.ScreenToFieldPos(point);
        // The pointer has gone on while the shop closed.
        _grabbed = _startGesture && _isNew ? PlayerEntity!.RectInt.ToFloatRect().Size / 2 : at - PlayerEntity!.position;
        return _startGesture || !IsUnderTray(point) && (PlayerEntity.RectInt.ToFloatRect().Grow(.7f).Contains(at) || MoveArrows.HasArrowAt(PlayerEntity.RectInt, at) || IsSeenAt(point));
    }

    protected override void OnDrag(Vector2 point) => MoveTo(MathUtils.Round(WorldController.Instance!.ScreenToFieldPos(point) - _grabbed));

    protected override void OnDrop()
    {
        bool isFirst = _startGesture;
        _startGesture = false;
        if (isFirst)
            Settle();
        else
            ShowAboveTray();
    }

    /// <summary>Its middle comes to lie there.</summary>
    protected override void OnTap(Vector2 point) =>
        MoveTo(MathUtils.Round(WorldController.Instance!.ScreenToFieldPos(point) - PlayerEntity!.RectInt.ToFloatRect().Size / 2));

    RoundButton AddTool(int place, Tone tone, string glyph, Lkey text, Action clicked)
    {
        var button = new RoundButton(tone, glyph, 44) { Clicked = clicked, Rect = { Anchor = Anchor.TopLeft, Position = new(62 + place * 140, -30) } };
        var label = Lettering.Plain("", 25).Localized(text);
        (label.Rect.Anchor, label.Rect.Position) = (Anchor.Bottom with { Pivot = new(.5f, 1) }, new(0, -4));
        button.Object.AddChild(label);
        Tray.Add(button);
        return button;
    }

    void Flip()
    {
        var entity = PlayerEntity!;
        entity.Flip = !entity.Flip;
        _isFarmFull = null;
        SoundConfig.C.rotateEntityEvent.PlayOnceInDefault();
        UpdateFit();
    }

    void Apply()
    {
        if (!_canPlace)
            return;
        var entity = PlayerEntity!;
        if (_goal is { } goal)
            entity.position = goal.ToVector2();
        SoundConfig.C.spawnEntityEvent.PlayOnceInDefault();
        StopEditing(new EntityPositionUpdate { x = entity.position.X, y = entity.position.Y, flip = entity.Flip, grass = GameSceneGrass.Get()?.GetGrassUnder(entity) });
    }

    bool IsSeenAt(Vector2 point)
    {
        foreach (var hit in WorldController.Instance!.CurrentScene!.Raycast(point))
            if (hit.Object.IsBelow(Entity!.Object))
                return true;
        return false;
    }

    void MoveTo(Vector2Int cell)
    {
        if (cell.ToVector2() == PlayerEntity!.position)
            return;
        PlayerEntity.position = cell.ToVector2();
        UpdateFit();
    }

    void UpdateFit() => ShowFit(EntityPlaceChecker.CheckCanPlace(PlayerEntity!, PlayerEntity!.position));

    void ShowFit(bool fits)
    {
        _canPlace = fits;
        PlayerEntity!.SetCanPlace(_canPlace);
        ApplyButton.Interactable = _canPlace;
        _attentionBlock.Object.Active = !_canPlace;
        if (_canPlace)
            return;
        bool isFull = _isFarmFull ??= !EntityPlaceChecker.TryFindPositionNear(PlayerEntity, SearchRadius, out _);
        _attentionText.Localized(isFull ? FarmFull : PlaceFarm);
        LandButton.Object.Active = isFull && NextLand != null;
    }

    void ShowLand()
    {
        StopEditing();
        ItemFinderUtils.ShowEntity(NextLand, needTap: true).Forget();
    }

    /// <summary>It stands where nothing can, and the player is not to look for a place themselves.</summary>
    bool NeedsFix => !_canPlace && (PositionFixEnabled || !HomeSceneGrid.Get()!.InGrid(MathUtils.Round(PlayerEntity!.position)));

    /// <summary>What came out of the shop may have been dropped anywhere.</summary>
    void Settle()
    {
        if (NeedsFix)
            TryFixPosition().Forget();
        else
            ShowAboveTray();
    }

    void ShowAboveTray() => WorldController.Instance!.KeepAbovePanel(PlayerEntity!, LowestInSight);

    /// <summary>Carries it to the nearest free place, beside others of its kind if there are any. The camera goes along.</summary>
    async Task TryFixPosition()
    {
        var (entity, world) = (PlayerEntity!, WorldController.Instance!);
        var near = GameScenePlayerMap.Get()!.GetEntity(entity.Data.itemId) ?? entity;
        if (!EntityPlaceChecker.TryFindPositionNear(entity, MathUtils.Round(near.position), SearchRadius, out var free))
            return;
        using var busy = world.Lock();
        // Nothing is wrong with where it goes.
        _goal = free;
        ShowFit(true);
        var way = FieldSpace.ToWorld(free.ToVector2() - entity.position);
        using (_carrying.Lock())
            await world.MoveCamera(way, onUpdate: Carry);
        if (Entity != entity)
            return;
        _goal = null;
        entity.position = free.ToVector2();
        UpdateFit();

        // The player may have changed their mind on the way. Then it is back in its place, and stays there.
        void Carry(Vector3 step)
        {
            if (Entity == entity)
                entity.Object.Position += step;
        }
    }
}
