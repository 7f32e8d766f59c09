using Corvane.Gui.World;
using Corvane.Kit;

namespace Corvane.Gui.Town;

/// <summary>Over closed land: scissors when its ribbon can be cut, a lock before.</summary>
public sealed class DistrictTooltip() : PinTooltip("scissors")
{
    public void SetLocked(bool locked)
    {
        Pin.Icon = locked ? "lock" : "scissors";
        Pin.Show(locked ? Pin.State.Waiting : Pin.State.Ready);
    }
}
