using Corvane.Gui;
using Corvane.Gui.Farm;

namespace Corvane.Town;

/// <summary>The barn, which holds the player's goods.</summary>
public sealed class BarnEntityBehaviour : CityBuildingBehaviour
{
    public override bool HasSkinScreen => true;

    protected override Task OnTapBuilt() => ScreenController.Screen<InventoryScreen>().Show();
}
