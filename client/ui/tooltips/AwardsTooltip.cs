namespace Corvane.Gui;

/// <summary>A tooltip that shows a list of rewards.</summary>
public sealed class AwardsTooltip : TooltipBase
{
    readonly ItemStackList _list;

    public AwardsTooltip() : this(NewList()) { }

    AwardsTooltip(ItemStackList list) : base(list.container) => _list = list;

    /// <summary>Creates a horizontal list of stacks with their amounts below the icons.</summary>
    internal static ItemStackList NewList() =>
        new(() => new ItemStackView(92, below: true)) { container = new Panel { With = [new Row { Gap = 22, Align = new(.5f) }] } };

    public void Show(UIRect target, IEnumerable<ItemStack> awards)
    {
        _list.SetData(awards);
        base.Show(target, null);
    }

    public void Show(Button target, IEnumerable<ItemStack> awards) => Show(target.Rect, awards);
}
