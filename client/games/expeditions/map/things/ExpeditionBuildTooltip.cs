using Corvane.Gui;
using Corvane.Gui.Spending;
using Corvane.Gui.World;

namespace Corvane.Games;

/// <summary>Shows what a construction site still needs, or the remaining time of the work. A click on the tooltip counts as a click on the site.</summary>
public sealed class ExpeditionBuildTooltip : SignTooltip
{
    readonly SimpleList _resources = new()
    {
        prefab = () => new NeedItemStackFull(104),
        With = [new Row { Gap = 26, Align = new(.5f), FitsWidth = true, FitsHeight = true }, new CanvasGroup { TakesPointers = false }]
    };
    readonly Bar _bar = new(Tone.Sky, 40) { Rect = { Size = new(196, 40) } };
    readonly DisplayTimer _timer;

    public ExpeditionBuildTooltip()
    {
        _timer = new() { progressBar = new(_bar, ProgressBarFormat.Countdown) };
        Children = [new Bubble(_resources, _bar) { Padding = new(24, 20, 24, 32), TailLength = 28, With = [_timer] }.OverCenter()];
    }

    public void SetData(IEnumerable<ItemStack> resources)
    {
        Choose(isCounting: false);
        _resources.SetData(resources);
    }

    public void SetData(Timestamp finish, Duration duration)
    {
        Choose(isCounting: true);
        _timer.range = TimeRange.FromEnd(finish, duration);
    }

    void Choose(bool isCounting) => (_bar.Object.Active, _resources.Object.Active) = (isCounting, !isCounting);
}
