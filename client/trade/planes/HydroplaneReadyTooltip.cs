using Corvane.Gui.World;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The sign above a plane that has landed, with the items that aren't unloaded yet.</summary>
public sealed class HydroplaneReadyTooltip : SignTooltip
{
    readonly HydroplanePlaneView _plane;
    readonly Panel _list = new() { With = [new Row { Gap = 20, Align = new(.5f) }] };

    public HydroplaneReadyTooltip(HydroplanePlaneView plane)
    {
        _plane = plane;
        var bubble = new Bubble(_list) { TailLength = 22, Padding = new(16, 12) };
        Children = [bubble.OverCenter()];
        UpdateCargo();
    }

    public void UpdateCargo() => _list.Refill(
        (_plane.PlaneData.award ?? []).Where(slot => !slot.done).Select(slot => new Amount(slot.award.GetIcon(), $"{slot.award.amount}", 34)));
}
