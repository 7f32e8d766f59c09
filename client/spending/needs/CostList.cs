using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Spending;

/// <summary>A cost of any kind on the button that pays for it.</summary>
public sealed class CostList
{
    readonly BlockButton _button;
    readonly ItemStackList _cost;

    /// <param name="button">Has nothing else on it.</param>
    /// <param name="size">Of the pictures.</param>
    public CostList(BlockButton button, float size = 46)
    {
        _button = button;
        _cost = new(() => new ItemStackView(size)) { container = new Panel { With = [new Row { Gap = 16, Align = new(.5f) }], Rect = { Anchor = Anchor.Fill, Margins = 0 } } };
        button.Put(_cost.container);
    }

    /// <summary>A price that is too high is red.</summary>
    public void SetData(IReadOnlyCollection<ItemStack> cost)
    {
        var wallet = Inventory.InstanceReadonly;
        _button.SetToneFor(cost);
        _cost.SetData(cost);
        foreach (var price in _cost.Elements)
        {
            var label = price.count!.label.On(_button.Tone);
            if (!wallet.Enough(price.Data))
                label.Color = Tone.Berry.Lip;
        }
    }
}
