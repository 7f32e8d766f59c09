using Corvane.Gui;
using Corvane.Gui.World;

namespace Corvane.Games;

/// <summary>Shows above an obstacle what it costs to clear it. A click on the tooltip clears the obstacle.</summary>
public sealed class ExpeditionObstacleTooltip : ClickableEntityTooltip
{
    readonly Row _free = new() { Gap = 10, Align = new(.5f), Children = [Badge.Check(19), Lettering.Plain("", 32).Localized(GlobalKeys.Free)] };
    readonly SimpleList _cost = new() { prefab = () => new ItemStackView(), With = [new Row { Gap = 14, Align = new(.5f) }] };

    public ExpeditionObstacleTooltip() => Children = [new Bubble(_free, _cost) { Padding = new(18, 12), TailLength = 24 }.OverCenter()];

    public override bool AutoHide => true;

    /// <summary>Whether other tooltips close when this one opens. False while an <see cref="ExpeditionSceneGoalHint"/> is shown: it can open several.</summary>
    public override bool InfluenceOtherTips => ExpeditionSceneGoalHint.Get() is not { HintShown: true };

    public Task Show(ExpeditionObstacleBehaviour obstacle, IEnumerable<ItemStack> cost)
    {
        ItemStack[] left = [.. cost.Where(stack => stack.amount > 0)];
        _cost.Object.Active = left.Length > 0;
        _free.Object.Active = left.Length == 0;
        _cost.SetData(left);
        return Show(obstacle);
    }
}
