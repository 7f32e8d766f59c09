using Corvane.Gui.Town;

namespace Corvane.Farm;

/// <summary>A decoration on the farm. A click shows its name.</summary>
public sealed class FarmDecorEntityBehaviour : BuildingEntityBehaviour
{
    EntityReadyTooltip? _readyTooltip;

    protected override void OnTapBuilt() => ShowReadyTooltip();

    /// <summary>Shows the name of the decoration. If it is still visible, its animation starts again.</summary>
    void ShowReadyTooltip()
    {
        _readyTooltip = _readyTooltip.Alive() ?? ui.AddUI(new EntityReadyTooltip(), Data.height + .2f);
        _readyTooltip.Show(this).Forget();
    }
}
