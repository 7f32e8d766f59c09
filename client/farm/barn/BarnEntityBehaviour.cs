using Corvane.Gui;
using Corvane.Gui.Farm;

namespace Corvane.Farm;

/// <summary>A barn on the farm, which only old versions of the game had. It opens the same storage as the barn in the town.</summary>
public sealed class BarnEntityBehaviour : BuildingEntityBehaviour
{
    protected override void OnTapBuilt() => ScreenController.Screen<InventoryScreen>().Show().Forget();
}
