namespace Corvane.Gui;

/// <summary>What the player would get.</summary>
public sealed class AwardsTooltip : TooltipBase
{
    readonly ItemStackList _list;

    public AwardsTooltip() : this(NewList())
    {
    }

    AwardsTooltip(ItemStackList list) : base(list.container) => _list = list;

    /// <summary>Side by side, with their numbers below.</summary>
    internal static ItemStackList NewList() => new(() => new ItemStackView(92, below: true)) { container = new Panel { With = [new Row { Gap = 22, Align = new(.5f) }] } };

    public void Show(UIRect target, IEnumerable<ItemStack> awards)
    {
        _list.SetData(awards);
        base.Show(target, null);
    }

    public void Show(Button target, IEnumerable<ItemStack> awards) => Show(target.Rect, awards);
}
