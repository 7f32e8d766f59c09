using Corvane.Gui;
using Corvane.Gui.Farm;

namespace Corvane.Farm;

/// <summary>A barn among the fields, as farms had before the town got its own. Both hold the same goods.</summary>
public sealed class BarnEntityBehaviour : BuildingEntityBehaviour
{
    protected override void OnTapBuilt() => ScreenController.Screen<InventoryScreen>().Show().Forget();
}
