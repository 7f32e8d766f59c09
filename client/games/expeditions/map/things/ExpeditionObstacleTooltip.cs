using Corvane.Gui;
using Corvane.Gui.World;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Shows above an obstacle what it costs to clear it. The player then clears it with a click on the obstacle or on the tooltip.</summary>
public sealed class ExpeditionObstacleTooltip : ClickableEntityTooltip
{
    readonly Row _free = new() { Gap = 10, Align = new(.5f), Children = [Badge.Check(19), Lettering.Plain("", 32).Localized(GlobalKeys.Free)] };
    readonly SimpleList _cost = new() { prefab = () => new ItemStackView(), With = [new Row { Gap = 14, Align = new(.5f) }] };

    public ExpeditionObstacleTooltip()
    {
        Children = [new Bubble(_free, _cost) { Padding = new(18, 12), TailLength = 24 }.OverCenter()];
        OnClosed += () => OnTooltipClosed().Forget();
    }

    public override bool AutoHide => true;

    /// <summary>Whether other tooltips close when this one opens. False while an <see cref="ExpeditionSceneGoalHint"/> is shown: it can open several.</summary>
    public override bool InfluenceOtherTips => ExpeditionSceneGoalHint.Get() is not { HintShown: true };

    /// <summary>Whether the next click clears the obstacle: from the opening of the tooltip until shortly after it has closed.</summary>
    public bool CanClear { get; private set; }

    /// <summary>Shows the costs. Does nothing if a click already clears the obstacle.</summary>
    public Task Show(ExpeditionObstacleBehaviour obstacle, IEnumerable<ItemStack> cost)
    {
        if (CanClear)
            return Task.CompletedTask;
        CanClear = true;
        ItemStack[] left = [.. cost.Where(stack => stack.amount > 0)];
        _cost.Object.Active = left.Length > 0;
        _free.Object.Active = left.Length == 0;
        _cost.SetData(left);
        return Show(obstacle);
    }

    /// <summary>Closes the tooltip. Even a click that follows immediately only opens it again.</summary>
    public void Withdraw()
    {
        Close();
        CanClear = false;
    }

    /// <summary>Ends <see cref="CanClear"/> with a delay, because a press on the obstacle closes the tooltip before the click arrives.</summary>
    async Task OnTooltipClosed()
    {
        await Await.While(() => WorldController.Touch != null);
        await .1f; // The click follows shortly after the release.
        CanClear = Shown; // The tooltip may be open again.
    }
}
