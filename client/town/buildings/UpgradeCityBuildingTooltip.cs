using Corvane.Gui.World;

namespace Corvane.Gui.Town;

/// <summary>The sign that offers to upgrade a building. A lock shows that a requirement is unmet.</summary>
public sealed class UpgradeCityBuildingTooltip(string icon) : PinTooltip(icon)
{
    public void SetLocked(bool locked) => Pin.Show(Pin.State.Waiting, locked ? ("lock", Tone.Off) : ("up", Tone.Leaf));
}
