using Corvane.Gui.World;

namespace Corvane.Gui.Town;

/// <summary>The sign of locked land: scissors (or another icon) if the player can unlock it, otherwise a lock.</summary>
public sealed class DistrictTooltip : PinTooltip
{
    readonly string _ready;

    /// <param name="ready">The name of the icon for land that can be unlocked.</param>
    public DistrictTooltip(string ready = "scissors") : base(ready) => _ready = ready;

    /// <summary>The part of the sign that the player clicks.</summary>
    public SceneObject Mark => Pin;

    public void SetLocked(bool locked)
    {
        Pin.Icon = locked ? "lock" : _ready;
        Pin.Show(locked ? Pin.State.Waiting : Pin.State.Ready);
    }
}
