using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>The button of an item that the player can use on a puzzle board, such as a rake. Shows how many the player has, or a plus.</summary>
public sealed class BlastExpendableItemView : CounterWidget<Inventory>, IDataView<BlastExpendableItemData>
{
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Badge _count = new("", Tone.Sky, 28), _plus = new("+", Tone.Leaf, 28);

    public BlastExpendableItemView()
    {
        With = [new ShapeImage { Shape = new BlockShape(Palette.Wood, 30, 12, 6) }, new Button()];
        Rect.Size = new(212, 196);
        this.Add(
            new ShapeImage { Shape = new WellShape(Palette.White, Palette.Biscuit, 20), TakesPointers = false }.At(14, 14, 184, 156),
            _icon.Around(102, 84, 178, 178), _count.Around(200, 4), _plus.Around(200, 4));
    }

    public BlastExpendableItemData? Item { get; private set; }

    protected override Image Picture => _icon;

    public void SetData(BlastExpendableItemData expendable)
    {
        Item = expendable;
        _icon.Show(expendable.icon.GetSprite());
        Invalidate();
    }

    public override bool IsTarget(ItemStack stack) => Item != null && stack.stackType == StackType.BlastExpendableItem && stack.itemId == Item.itemId;

    protected override void UpdateData()
    {
        if (Item == null)
            return;
        // Items that are still flying here are subtracted, so the amount can be negative if the player has already used them.
        int amount = Math.Max(0, FakeInventory.Item(ItemStack.BlastExpendable(Item, 1)));
        _count.Text = $"{amount}";
        _count.Object.Active = amount > 0;
        _plus.Object.Active = amount == 0;
    }
}
