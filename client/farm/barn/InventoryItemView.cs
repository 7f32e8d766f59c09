namespace Corvane.Gui.Farm;

/// <summary>An item on a shelf of the barn. A click opens the tooltip that sells it.</summary>
public sealed class InventoryItemView : ItemStackView
{
    /// <summary>The size of the element including its shelf, and the distance from its top to the shelf's upper edge, in UI units.</summary>
    public const float Width = 148, Height = 180, Shelf = 146;

    readonly Panel _goods;
    readonly Button _button;

    public InventoryItemView(InventoryItemTooltip tooltip) : this(tooltip, CreateIcon(132), new LText(Lettering.Plain("", 25))) { }

    InventoryItemView(InventoryItemTooltip tooltip, Image icon, LText count) : base(icon, count)
    {
        // The item is slightly above the shelf. Its amount is in front of the shelf, like a price tag.
        var priceTag = new Pill(34, count);
        _goods = new Panel { Children = [icon.OnFoot(Width / 2, Shelf - 12), priceTag.Around(Width / 2, Shelf + 15)] }.In(Anchor.Fill);
        Rect.Size = new(Width, Height);
        _button = new() { Clicked = () => tooltip.Show(this, Stack.item!) };
        With = [new TouchArea(), _button];
        Children = [_goods];
    }

    public ItemStack Stack => Data;

    /// <summary>Shows an item and its amount. If the amount is 0, the place on the shelf is empty.</summary>
    public override void SetData(ItemStack stack)
    {
        _goods.Object.Active = _button.Interactable = stack.amount > 0;
        base.SetData(stack);
    }
}
