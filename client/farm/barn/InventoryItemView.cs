namespace Corvane.Gui.Farm;

/// <summary>An item on a shelf of the barn. A click opens the tooltip that sells it.</summary>
public sealed class InventoryItemView : ItemStackView
{
    /// <summary>The size of the element including its shelf, and the distance from its top to the shelf's upper edge, in UI units.</summary>
    public const float Width = 148, Height = 180, Shelf = 146;

    readonly Panel _goods;
    readonly Button _button;

    public InventoryItemView(InventoryItemTooltip tooltip) : this(CreateIcon(132), new LText(Lettering.Plain("", 25))) =>
        _button.Clicked = () => tooltip.Show(this, Stack.item!);

    InventoryItemView(Image icon, LText count) : base(icon, count)
    {
        Rect.Size = new(Width, Height);
        With = [new TouchArea(), _button = new()];
        // The amount is shown like a price tag on the shelf.
        _goods = new()
        {
            Rect = { Anchor = Anchor.Fill, Margins = 0 },
            Children = [icon.OnFoot(Width / 2, Shelf - 12), new Pill(34, count).Around(Width / 2, Shelf + 15)]
        };
        Children = [_goods];
    }

    public ItemStack Stack { get; private set; }

    public override void SetData(ItemStack stack)
    {
        Stack = stack;
        _goods.Object.Active = _button.Interactable = stack.amount > 0;
        base.SetData(stack);
    }
}
