using Corvane.Gui;

namespace Corvane.Farm;

/// <summary>Lets the player place, move, turn or store an entity of the farm, until the player confirms or cancels.</summary>
/// <remarks>
/// The tool starts with a long press on an entity, or when the player places a new one. This part contains the buttons. The others move the entity with
/// the pointer, check whether it fits, and carry it to a free position.
/// </remarks>
public sealed partial class EditEntityTool : EditEntityToolBase<EntityPositionUpdate, EditEntityTool.Data>
{
    static readonly Lkey Turn = "Turn";
    static readonly Lkey Store = "Store";
    static readonly Lkey Place = "Place";

    /// <summary>The price of a new entity, if it consists of several items. A single one is on the button.</summary>
    readonly ItemStackList _cost = new(() => new ItemStackView(40)) { container = new Column { Gap = 2, Align = new(.5f) } };

    public EditEntityTool() : base(width: 990)
    {
        FlipButton = CreateTool(Tone.Sky, "flip", Turn, Flip);
        InventoryButton = CreateTool(Tone.Honey, "home", Store, () => StopEditing(new() { action = EntityPositionUpdate.Action.ToInventory }));
        CancelButton.Clicked = StopEditing;
        ApplyButton.Clicked = Apply;
        _attentionBlock = CreateAttentionBlock();
        Tray.Add(
            _attentionBlock,
            new Row { Gap = 52, Children = [FlipButton, InventoryButton] }.At(62, 30),
            // New entities can't be stored, so their price is in the place of that button.
            _cost.container.Sized(180, 136).In(Anchor.BottomLeft, new(166, 0, 0, 16)));
    }

    /// <param name="cost">The price of a new entity from the shop, or one piece from storage. Null if the entity is already on the farm.</param>
    /// <param name="startGesture">Whether a player who is already pressing can drag the entity at once. Otherwise, a new press is needed.</param>
    /// <param name="fromInventory">Whether the entity comes from storage. Then no price is shown.</param>
    public readonly record struct Data(ItemStack[]? cost = null, bool startGesture = true, bool fromInventory = false);

    /// <summary>The entity that the player is editing, or null if the tool isn't active.</summary>
    public PlayerEntityBehaviour? PlayerEntity => Entity as PlayerEntityBehaviour;

    public RoundButton FlipButton { get; }

    /// <summary>The button that moves a decoration into storage. Other entities can't be stored.</summary>
    public RoundButton InventoryButton { get; }

    protected override void OnStartEditing(Data data)
    {
        var entity = PlayerEntity!;
        bool isNew = data.cost != null;
        Title.Localized(entity.GetName());
        ShowPrice(data.fromInventory ? [] : data.cost ?? []);
        InventoryButton.Object.Active = !isNew && entity.Data is DecorData;
        entity.SetEditing(true);
        CheckFit(hasNewShape: true);
        StartMoving(isNew, data.startGesture);
    }

    protected override void OnStopEditing()
    {
        // The shop enables this only for the next use of the tool.
        PositionFixEnabled = false;
        PlayerEntity.Alive()?.SetEditing(false);
    }

    static RoundButton CreateTool(Tone tone, string glyph, Lkey text, Action clicked) => new(tone, glyph, 44)
    {
        Clicked = clicked,
        Children = [Lettering.Plain("", 25).Localized(text).In(Anchor.Bottom with { Pivot = new(.5f, 1) }, new(0, 4, 0, 0))]
    };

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
        // Prevents a double click from paying twice. The button does this itself only if the price is on it.
        if (!isFree)
            ApplyButton.IgnoresDoubleClicks = true;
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
        var grass = GameSceneGrass.Get()?.GetGrassUnder(entity.RectInt.Cells);
        StopEditing(new() { x = position.X, y = position.Y, flip = entity.Flip, grass = grass });
    }
}
