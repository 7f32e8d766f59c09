namespace Corvane.Gui.Events;

/// <summary>Shows an award of the town week and the points that it needs.</summary>
public sealed class ArticleAwardTooltip : TooltipBase
{
    readonly ItemStackList _awards;
    readonly Panel _points;

    public ArticleAwardTooltip() : this(AwardsTooltip.NewList(), new() { With = [new Row { Align = new(.5f) }] })
    {
    }

    ArticleAwardTooltip(ItemStackList awards, Panel points) : base(awards.container, points) => (_awards, _points) = (awards, points);

    public void Show(UIRect target, IEnumerable<ItemStack> awards, string costItem, int points)
    {
        _awards.SetData(awards);
        _points.Object.DestroyChildren();
        _points.Add(new Amount(costItem, $"{points:N0}", 36));
        Show(target, null);
    }
}
