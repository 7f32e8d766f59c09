using Corvane.Gui.World;
using Corvane.Kit;

namespace Corvane.Gui.Town;

/// <summary>Over closed land: scissors when its ribbon can be cut, a lock before.</summary>
public sealed class DistrictTooltip : PinTooltip
{
    readonly string _ready;

    /// <param name="ready">What is shown in place of scissors.</param>
    public DistrictTooltip(string ready = "scissors") : base(ready) => _ready = ready;

    /// <summary>What the player clicks.</summary>
    public SceneObject Mark => Pin;

    public void SetLocked(bool locked)
    {
        Pin.Icon = locked ? "lock" : _ready;
        Pin.Show(locked ? Pin.State.Waiting : Pin.State.Ready);
    }
}
