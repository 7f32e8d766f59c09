using Corvane.Gui.Town;

namespace Corvane.Farm;

/// <summary>Something that only looks nice. Tapped, it says what it is.</summary>
public sealed class FarmDecorEntityBehaviour : BuildingEntityBehaviour
{
    protected override void OnTapBuilt() => ui.AddUI(new EntityReadyTooltip(), Data.height + .2f).Show(this).Forget();
}
