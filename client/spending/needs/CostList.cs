namespace Corvane.Gui.Spending;

/// <summary>Shows a complete cost on the button that pays for it, not only coins or diamonds.</summary>
public sealed class CostList
{
    readonly BlockButton _button;
    readonly ItemStackList _cost;

    /// <param name="button">The button, which must be empty.</param>
    public CostList(BlockButton button, float size = 46)
    {
        _button = button;
        _cost = new(() => new ItemStackView(size))
        {
            container = new Panel { With = [new Row { Gap = 16, Align = new(.5f) }], Rect = { Anchor = Anchor.Fill, Margins = 0 } }
        };
        button.Put(_cost.container);
    }

    /// <summary>Sets the cost. Amounts that the player doesn't have are red.</summary>
    public void SetData(IReadOnlyCollection<ItemStack> cost)
    {
        var wallet = Inventory.InstanceReadonly;
        _button.SetToneFor(cost);
        _cost.SetData(cost);
        foreach (var price in _cost.Elements)
        {
            var label = price.count.label.On(_button.Tone);
            if (!wallet.Enough(price.Data))
                label.Color = Tone.Berry.Lip;
        }
    }
}
