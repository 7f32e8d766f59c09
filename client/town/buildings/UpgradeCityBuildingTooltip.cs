using Corvane.Gui.World;
using Corvane.Kit;

namespace Corvane.Gui.Town;

/// <summary>Over a building that can have its next level, or could if something weren't missing.</summary>
/// <param name="icon">What it brings.</param>
public sealed class UpgradeCityBuildingTooltip(string icon) : PinTooltip(icon)
{
    /// <param name="locked">Something is missing.</param>
    public void SetLocked(bool locked) => Pin.Show(Pin.State.Waiting, locked ? ("lock", Tone.Off) : ("up", Tone.Leaf));
}
