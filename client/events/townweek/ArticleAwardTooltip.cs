namespace Corvane.Gui.Events;

/// <summary>Shows an award of the town week and the points that it needs.</summary>
public sealed class ArticleAwardTooltip : TooltipBase
{
    readonly ItemStackList _awards = AwardsTooltip.NewList();
    readonly Panel _points = new() { With = [new Row { Align = new(.5f) }] };

    public ArticleAwardTooltip() => Bubble.Add(_awards.container, _points);

    /// <param name="pointsIcon">The name of the icon for the points. Those of a day and those of the whole week have different ones.</param>
    public void Show(UIRect target, IEnumerable<ItemStack> awards, string pointsIcon, int points)
    {
        _awards.SetData(awards);
        _points.Refill(new Amount(pointsIcon, $"{points:N0}", 36));
        Show(target, changeEvent: null);
    }
}
