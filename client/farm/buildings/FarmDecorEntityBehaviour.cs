using Corvane.Gui.Town;

namespace Corvane.Farm;

/// <summary>Something that only looks nice. Tapped, it says what it is.</summary>
public sealed class FarmDecorEntityBehaviour : BuildingEntityBehaviour
{
    EntityReadyTooltip? _readyTooltip;

    protected override void OnTapBuilt() => ShowReadyTooltip();

    /// <summary>One that still floats there begins anew.</summary>
    void ShowReadyTooltip()
    {
        _readyTooltip = _readyTooltip.Alive() ?? ui.AddUI(new EntityReadyTooltip(), Data.height + .2f);
        _readyTooltip.Show(this).Forget();
    }
}
