using Corvane.Kit;

namespace Corvane.Gui.Farm;

/// <summary>Goods on a shelf of the barn. A click sells some of them.</summary>
public sealed class InventoryItemView : ItemStackView
{
    /// <summary>With the shelf that they stand on, whose upper edge lies there.</summary>
    public const float Width = 148, Height = 180, Shelf = 146;

    ItemStack _stack;

    /// <param name="tooltip">Where they are sold.</param>
    public InventoryItemView(InventoryItemTooltip tooltip) : this(CreateIcon(132), new LText(Lettering.Plain("", 25)))
    {
        With = [new TouchArea(), new Button { Clicked = () => tooltip.Show(this, _stack.item!) }];
    }

    InventoryItemView(Image icon, LText count) : base(icon, count)
    {
        Rect.Size = new(Width, Height);
        // A price tag of the shelf.
        Children = [icon.OnFoot(Width / 2, Shelf - 12), new Pill(34, count).Around(Width / 2, Shelf + 15)];
    }

    public ItemStack Stack => _stack;

    public override void SetData(ItemStack stack)
    {
        _stack = stack;
        base.SetData(stack);
    }
}
