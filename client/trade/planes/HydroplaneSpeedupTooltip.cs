using Corvane.Gui.World;
using Corvane.Trade;

namespace Corvane.Gui.Trade;

/// <summary>The sign at the pier for a plane that is flying. Shows the island and the remaining time. A click offers to end the flight.</summary>
public sealed class HydroplaneSpeedupTooltip : SignTooltip
{
    readonly DisplayTimer _timer;

    /// <param name="plane">A plane that is flying, so that it has an island.</param>
    public HydroplaneSpeedupTooltip(HydroplanePlaneView plane)
    {
        var flight = plane.PlaneData;
        var island = flight.island!;
        var bar = new Bar(Tone.Sky, 36).Sized(180, 36);
        var time = TimeRange.FromEnd(flight.finishTime, island.deliveryTime);
        _timer = new() { progressBar = new(bar, ProgressBarFormat.Countdown), range = time, onTimer = Close };
        bar.Object.Add(_timer);
        var content = new Column { Gap = 6, Align = new(.5f), Children = [Lettering.Plain("", 26).Localized(island.caption), bar] };
        Children = [new Bubble(content) { TailLength = 22, Padding = new(18, 12, 18, 16) }.OverCenter()];
    }
}
