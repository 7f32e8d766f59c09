using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Games;
using Corvane.Gui.Shell;

namespace Corvane.Spending;

// Checks whether the player has space for items, and energy for expeditions.
public static partial class UserGlobal
{
    /// <summary>Returns whether the items fit into the barn. If not, opens the screen that enlarges it. The player then has to repeat the action.</summary>
    /// <param name="items">The items that the player is about to receive. Null counts as no items.</param>
    public static Task<bool> EnsureEnoughStorageSpace(IEnumerable<ItemStack>? items, LocationType location) =>
        EnsureEnoughStorageSpace(items == null || Inventory.InstanceReadonly.EnoughStorageLimit(items), location);

    /// <inheritdoc cref="EnsureEnoughStorageSpace(IEnumerable{ItemStack}, LocationType)"/>
    public static Task<bool> EnsureEnoughStorageSpace(int itemsCount, LocationType location) =>
        EnsureEnoughStorageSpace(Inventory.InstanceReadonly.EnoughStorageLimit(itemsCount), location);

    static async Task<bool> EnsureEnoughStorageSpace(bool hasSpace, LocationType location)
    {
        if (!hasSpace && !ScreenController.Instance.HasInStack<InventoryUpgradeScreen>())
            await ScreenController.Screen<InventoryUpgradeScreen>().Show(location).WaitForClose();
        return hasSpace;
    }

    /// <summary>Returns whether the player has this much expedition energy. If not, opens a tooltip that sells some. The player must then try again.</summary>
    public static bool EnsureHaveEnergy(int neededEnergy)
    {
        if (Inventory.InstanceReadonly.expeditionEnergy >= neededEnergy)
            return true;
        // The counter is only active on the map of an expedition.
        MainScreen.Instance?.expeditionUI.Object.GetBelow<ExpeditionEnergyCount>()?.ShowBuyEnergyTooltip();
        return false;
    }
}
