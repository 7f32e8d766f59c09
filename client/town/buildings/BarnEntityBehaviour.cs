using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Town;

namespace Corvane.Town;

/// <summary>The barn, which stores the player's items. It has a sign while the player can pay for more capacity.</summary>
public sealed class BarnEntityBehaviour : CityBuildingBehaviour
{
    /// <summary>The scale of the sign for more capacity. Signs that offer the next level of a building are smaller.</summary>
    const float SignScale = 1.3f;

    /// <summary>The storage level whose price is cached. When the barn has reached it, the price of the next level is looked up.</summary>
    int _nextStorageLevel;
    ItemStack[] _nextStorageLevelCost = [];

    public override bool HasSkinScreen => true;

    /// <summary>Shows the sign for more capacity if the player can pay for it. Otherwise, shows the same tooltips as other buildings.</summary>
    public override void UpdateTooltips()
    {
        if (CanIncreaseStorage())
        {
            ShowIncreaseStorageTooltip();
            return;
        }
        // Closes the sign, which the base class would take for its own offer. If the building's next level can be built, the sign becomes that offer.
        if (!CanUpgradeNow)
            (activeTooltip as UpgradeCityBuildingTooltip)?.Close();
        base.UpdateTooltips();
    }

    protected override Task OnTapBuilt() => ScreenController.Screen<InventoryScreen>().Show();

    bool CanIncreaseStorage()
    {
        var wallet = Inventory.InstanceReadonly;
        if (wallet.storageLevel >= _nextStorageLevel && BarnStorage.NextLevel is { } next)
            (_nextStorageLevel, _nextStorageLevelCost) = (wallet.storageLevel + 1, next.cost);
        return wallet.storageLevel < _nextStorageLevel && wallet.Enough(_nextStorageLevelCost);
    }

    void ShowIncreaseStorageTooltip()
    {
        // The tooltip is either this sign or the offer of the building's next level, which stays.
        if (activeTooltip is UpgradeCityBuildingTooltip)
            return;
        var tooltip = AddActiveTooltip(new UpgradeCityBuildingTooltip("farmBarn") { Object = { Scale = new(SignScale) } });
        tooltip.SetLocked(false);
        tooltip.Show(this).Forget();
    }
}
