using Corvane.Gui;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>Lets the player place, move, turn or store an entity of the farm. The entity follows the pointer from cell to cell.</summary>
/// <remarks>
/// The tool often starts during a press: the player has dragged the entity out of the shop, or pressed it for a long time. The entity then follows this
/// press. When the player releases it, or at once if there is none, <see cref="Settle"/> carries the entity to a free position if necessary
/// (EditEntityTool.Carrying.cs). After that, only the player moves it, until the player confirms or cancels. After each change, <see cref="CheckFit"/>
/// checks whether the entity fits at its position (EditEntityTool.Fit.cs).
/// </remarks>
public sealed partial class EditEntityTool : EditEntityToolBase<EntityPositionUpdate, EditEntityTool.Data>
{
    static readonly Lkey Turn = "Turn";
    static readonly Lkey Store = "Store";
    static readonly Lkey Place = "Place";

    /// <summary>The price of a new entity, if it consists of several items. A single one is on the button.</summary>
    readonly ItemStackList _cost = new(() => new ItemStackView(40)) { container = new Column { Gap = 2, Align = new(.5f) } };

    /// <summary>Whether the entity still follows the press during which the tool started.</summary>
    bool _startGesture;

    /// <summary>The point at which the pointer holds the entity, relative to the entity's position, in cells.</summary>
    Vector2 _grabbed;

    public EditEntityTool() : base(width: 990)
    {
        FlipButton = AddTool(62, Tone.Sky, "flip", Turn, Flip);
        _carrying = new(FlipButton);
        InventoryButton = AddTool(202, Tone.Honey, "home", Store, () =>
            StopEditing(new EntityPositionUpdate { action = EntityPositionUpdate.Action.ToInventory }));
        CancelButton.Clicked = StopEditing;
        ApplyButton.Clicked = Apply;
        _attentionBlock = CreateAttentionBlock();
        // New entities can't be stored, so their price is in the place of that button.
        Tray.Add(_attentionBlock, _cost.container.Sized(180, 136).In(Anchor.BottomLeft, new(166, 0, 0, 16)));
    }

    /// <param name="cost">What a new entity costs: its price in the shop, or one piece from storage. Null if the entity is already on the farm.</param>
    /// <param name="startGesture">Whether the player can drag the entity without a new press, if the pointer is already pressed.</param>
    /// <param name="fromInventory">Whether the entity comes from storage, so that no price is shown.</param>
    public readonly record struct Data(ItemStack[]? cost = null, bool startGesture = true, bool fromInventory = false);

    /// <summary>The entity that the player is editing, or null if the tool isn't active.</summary>
    public PlayerEntityBehaviour? PlayerEntity => Entity as PlayerEntityBehaviour;

    public RoundButton FlipButton { get; }

    /// <summary>The button that moves a decoration into storage. Other entities can't be stored.</summary>
    public RoundButton InventoryButton { get; }

    /// <summary>The centre of the entity, relative to its position, in cells.</summary>
    Vector2 Center => PlayerEntity!.RectInt.ToFloatRect().Size / 2;

    protected override void OnStartEditing(Data data)
    {
        var entity = PlayerEntity!;
        bool isNew = data.cost != null;
        Title.Localized(entity.GetName());
        ShowPrice(data.fromInventory ? [] : data.cost ?? []);
        InventoryButton.Object.Active = !isNew && entity.Data is DecorData;
        entity.SetEditing(true);
        CheckFit(hasNewShape: true);
        _startGesture = data.startGesture && WorldController.Touch != null;
        if (_startGesture)
            WorldController.Instance!.SetGestureControl(this);
        else
            Settle(wasDropped: false);
        // The pointer has moved while the shop was closing, so it holds a new entity at its centre.
        if (isNew)
            _grabbed = Center;
    }

    protected override void OnStopEditing()
    {
        // The shop enables this only for the next use of the tool.
        PositionFixEnabled = false;
        PlayerEntity.Alive()?.SetEditing(false);
    }

    protected override bool TryHold(Vector2 point)
    {
        _grabbed = WorldController.Instance!.ScreenToFieldPos(point) - PlayerEntity!.position;
        return _startGesture || !IsUnderTray(point) && IsOnEntity(point);
    }

    protected override void OnDrag(Vector2 point) => MoveTo(point, _grabbed);

    protected override void OnDrop()
    {
        if (!_startGesture)
        {
            ShowAboveTray();
            return;
        }
        _startGesture = false;
        Settle(wasDropped: true);
    }

    protected override void OnTap(Vector2 point) => MoveTo(point, Center);

    /// <summary>Adds a round button with a text below it to the tray.</summary>
    /// <param name="left">The distance from the left edge of the tray, in UI units.</param>
    RoundButton AddTool(float left, Tone tone, string glyph, Lkey text, Action clicked)
    {
        var button = new RoundButton(tone, glyph, 44) { Clicked = clicked }.At(left, 30);
        button.Add(Lettering.Plain("", 25).Localized(text).In(Anchor.Bottom with { Pivot = new(.5f, 1) }, new(0, 4, 0, 0)));
        Tray.Add(button);
        return button;
    }

    /// <param name="price">The price of the entity. Empty if the player already owns it.</param>
    void ShowPrice(ItemStack[] price)
    {
        bool isFree = price.Length == 0;
        ApplyButton.Localized(isFree ? Place : GlobalKeys.Buy);
        ApplyButton.Glyph = isFree ? "check" : null;
        ApplyButton.Tone = price.Any(stack => stack.IsCurrency(CurrencyType.Cash)) ? Tone.Plum : Tone.Leaf;
        // The button has room for a single item. Several are listed beside it.
        ItemStack? single = price is [var only] ? only : null;
        ApplyButton.Icon = single?.GetIcon();
        ApplyButton.Price = $"{single?.amount:N0}";
        _cost.SetData(single == null ? price : []);
        // A button that has shown a price ignores double clicks from then on. This includes prices that are beside the button.
        ApplyButton.IgnoresDoubleClicks |= !isFree;
    }

    void Flip()
    {
        var entity = PlayerEntity!;
        entity.Flip = !entity.Flip;
        SoundConfig.C.rotateEntityEvent.PlayOnceInDefault();
        CheckFit(hasNewShape: true);
    }

    void Apply()
    {
        if (_freePosition is not { } position)
            return;
        var entity = PlayerEntity!;
        // The entity may still be on its way there.
        entity.position = position;
        SoundConfig.C.spawnEntityEvent.PlayOnceInDefault();
        StopEditing(new EntityPositionUpdate
        {
            x = position.X,
            y = position.Y,
            flip = entity.Flip,
            grass = GameSceneGrass.Get()?.GetGrassUnder(entity.RectInt.Cells)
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

    /// <summary>Moves the entity from cell to cell, so that one of its points stays under the pointer.</summary>
    /// <param name="held">The point of the entity, relative to its position, in cells.</param>
    void MoveTo(Vector2 point, Vector2 held)
    {
        var position = MathUtils.Round(WorldController.Instance!.ScreenToFieldPos(point) - held).ToVector2();
        if (position == PlayerEntity!.position)
            return;
        PlayerEntity.position = position;
        CheckFit();
    }
}
