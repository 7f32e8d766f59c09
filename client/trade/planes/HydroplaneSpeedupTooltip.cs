using Corvane.Gui.World;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The sign at the pier for a plane that is flying. Shows the island and the remaining time. A click offers to end the flight.</summary>
public sealed class HydroplaneSpeedupTooltip : SignTooltip
{
    readonly DisplayTimer _timer;

    public HydroplaneSpeedupTooltip(HydroplanePlaneView plane)
    {
        var bar = new Bar(Tone.Sky, 36) { Rect = { Size = new(180, 36) } };
        _timer = new() { progressBar = new(bar, ProgressBarFormat.Countdown), onTimer = Close, Rect = { Size = new(180, 36) }, Children = [bar] };
        var island = Lettering.Plain("", 26).Localized(plane.PlaneData.island!.caption);
        var content = new Column { Gap = 6, Align = new(.5f), Children = [island, _timer] };
        var bubble = new Bubble(content) { TailLength = 22, Padding = new(18, 12, 18, 16) };
        Children = [bubble.OverCenter()];
        _timer.range = TimeRange.FromEnd(plane.PlaneData.finishTime, plane.PlaneData.island.deliveryTime);
    }
}
