using Corvane.Gui.Town;

namespace Corvane.Farm;

/// <summary>A decoration on the farm. A click shows its name.</summary>
public sealed class FarmDecorEntityBehaviour : BuildingEntityBehaviour
{
    EntityReadyTooltip? _readyTooltip;

    protected override void OnTapBuilt() => ShowReadyTooltip();

    /// <summary>Shows the name of the decoration in a tooltip. If the tooltip is still visible, its animation restarts.</summary>
    void ShowReadyTooltip()
    {
        _readyTooltip = _readyTooltip.Alive() ?? ui.AddUI(new EntityReadyTooltip(), Data.height + .2f);
        _readyTooltip.Show(this).Forget();
    }
}
