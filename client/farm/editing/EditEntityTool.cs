using Corvane.Gui;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Lets the player place, move, turn or store an entity of the farm. The entity follows the pointer from cell to cell.</summary>
/// <remarks>
/// The tool often starts during a press: the player has dragged the entity out of the shop, or pressed it for a long time. The entity then follows the
/// pointer at once (<see cref="_startGesture"/>). When the player releases it, or at once if there is no such press, <see cref="Settle"/> carries it to a
/// free position if necessary (EditEntityTool.Carrying.cs). After that, only the player moves it, until the player confirms or cancels.
/// </remarks>
public sealed partial class EditEntityTool : EditEntityToolBase<EntityPositionUpdate, EditEntityTool.Data>
{
    static readonly Lkey Turn = "Turn";
    static readonly Lkey Store = "Store";
    static readonly Lkey Place = "Place";

    /// <summary>The price of a new entity, if it consists of several items. A single one is on the button.</summary>
    readonly ItemStackList _cost = new(() => new ItemStackView(40)) { container = new Column { Gap = 2, Align = new(.5f) } };

    /// <summary>The point at which the pointer holds the entity, relative to the entity's position, in cells.</summary>
    Vector2 _grabbed;

    /// <summary>Whether the pointer was already pressed when the tool started, and hasn't been released since.</summary>
    bool _startGesture;

    /// <summary>Whether the entity comes from the shop or from storage, and isn't on the farm yet.</summary>
    bool _isNew;

    public EditEntityTool() : base(990)
    {
        FlipButton = AddTool(0, Tone.Sky, "flip", Turn, Flip);
        _carrying = new(FlipButton);
        InventoryButton = AddTool(1, Tone.Honey, "home", Store, () =>
            StopEditing(new EntityPositionUpdate { action = EntityPositionUpdate.Action.ToInventory }));
        CancelButton.Clicked = StopEditing;
        ApplyButton.Clicked = Apply;
        _attentionBlock = CreateAttentionBlock();
        Tray.Add(_attentionBlock, _cost.container.Sized(180, 136).In(Anchor.BottomLeft, new(166, 0, 0, 16)));
    }

    /// <param name="cost">What a new entity costs: its price in the shop, or one piece from storage. Null if the entity is already on the farm.</param>
    /// <param name="startGesture">Whether the player can drag the entity without a new press, if the pointer is already pressed.</param>
    /// <param name="fromInventory">Whether the entity comes from storage, so that no price is shown.</param>
    public readonly record struct Data(ItemStack[]? cost = null, bool startGesture = true, bool fromInventory = false);

    public PlayerEntityBehaviour? PlayerEntity => Entity as PlayerEntityBehaviour;

    /// <summary>The centre of the entity, relative to its position, in cells.</summary>
    Vector2 Center => PlayerEntity!.RectInt.ToFloatRect().Size / 2;

    public RoundButton FlipButton { get; }

    /// <summary>The button that moves a decoration into storage. Other entities can't be stored.</summary>
    public RoundButton InventoryButton { get; }

    protected override void OnStartEditing(Data data)
    {
        var entity = PlayerEntity!;
        Title.Localized(entity.GetName());
        ShowPrice(data.fromInventory ? [] : data.cost ?? []);
        _isNew = data.cost != null;
        InventoryButton.Object.Active = !_isNew && entity.Data is DecorData;
        entity.SetEditing(true);
        ResetFit();
        _startGesture = data.startGesture && WorldController.Touch != null;
        if (_startGesture)
            WorldController.Instance!.SetGestureControl(this);
        else
            Settle(wasDropped: false);
    }

    protected override void OnStopEditing()
    {
        PositionFixEnabled = false;
        _goal = null;
        PlayerEntity.Alive()?.SetEditing(false);
    }

    protected override bool TryHold(Vector2 point)
    {
        bool holds = _startGesture || !IsUnderTray(point) && IsOnEntity(point);
        if (holds)
            // A new entity is held at its centre, because the pointer has moved while the shop was closing.
            _grabbed = _startGesture && _isNew ? Center : WorldController.Instance!.ScreenToFieldPos(point) - PlayerEntity!.position;
        return holds;
    }

    protected override void OnDrag(Vector2 point) => MoveTo(point, _grabbed);

    protected override void OnDrop()
    {
        bool isFirst = _startGesture;
        _startGesture = false;
        if (isFirst)
            Settle(wasDropped: true);
        else
            ShowAboveTray();
    }

    protected override void OnTap(Vector2 point) => MoveTo(point, Center);

    RoundButton AddTool(int index, Tone tone, string glyph, Lkey text, Action clicked)
    {
        var button = new RoundButton(tone, glyph, 44) { Clicked = clicked, Rect = { Anchor = Anchor.TopLeft, Position = new(62 + index * 140, -30) } };
        button.Add(Lettering.Plain("", 25).Localized(text).In(Anchor.Bottom with { Pivot = new(.5f, 1) }, new(0, 4, 0, 0)));
        Tray.Add(button);
        return button;
    }

    /// <param name="price">The price of the entity. Empty if the player already owns it.</param>
    void ShowPrice(ItemStack[] price)
    {
        ApplyButton.Localized(price.Length > 0 ? GlobalKeys.Buy : Place);
        ApplyButton.Glyph = price.Length > 0 ? null : "check";
        bool hasSinglePrice = price.Length == 1;
        ApplyButton.Icon = hasSinglePrice ? price[0].GetIcon() : null;
        ApplyButton.Price = hasSinglePrice ? $"{price[0].amount:N0}" : "";
        // Buttons that show a price ignore double clicks anyway. This one must do so, too, if its price consists of several items.
        ApplyButton.IgnoresDoubleClicks |= price.Length > 0;
        _cost.SetData(price.Length > 1 ? price : []);
        ApplyButton.Tone = price.Any(stack => stack.IsCurrency(CurrencyType.Cash)) ? Tone.Plum : Tone.Leaf;
    }

    void Flip()
    {
        var entity = PlayerEntity!;
        entity.Flip = !entity.Flip;
        SoundConfig.C.rotateEntityEvent.PlayOnceInDefault();
        ResetFit();
    }

    void Apply()
    {
        if (!_canPlace)
            return;
        var entity = PlayerEntity!;
        // The player may confirm a free position while the entity is still on its way there.
        if (_goal is { } goal)
            entity.position = goal.ToVector2();
        SoundConfig.C.spawnEntityEvent.PlayOnceInDefault();
        StopEditing(new EntityPositionUpdate
        {
            x = entity.position.X,
            y = entity.position.Y,
            flip = entity.Flip,
            grass = GameSceneGrass.Get()?.GetGrassUnder(entity)
        });
    }

    /// <summary>Returns whether a point is on the entity's model, on or near its cells, or on an arrow.</summary>
    bool IsOnEntity(Vector2 point)
    {
        var world = WorldController.Instance!;
        var at = world.ScreenToFieldPos(point);
        var cells = PlayerEntity!.RectInt;
        if (cells.ToFloatRect().Grow(.7f).Contains(at) || MoveArrows.HasArrowAt(cells, at))
            return true;
        foreach (var hit in world.CurrentScene!.Raycast(point))
            if (hit.Object.IsBelow(Entity!.Object))
                return true;
        return false;
    }

    /// <summary>Moves the entity, so that the point at which it is grabbed comes to the pointer.</summary>
    void MoveTo(Vector2 point, Vector2 grabbed)
    {
        var position = MathUtils.Round(WorldController.Instance!.ScreenToFieldPos(point) - grabbed).ToVector2();
        if (position == PlayerEntity!.position)
            return;
        PlayerEntity.position = position;
        UpdateFit();
    }
}
