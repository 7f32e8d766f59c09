using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Town;

namespace Corvane.Town;

/// <summary>The barn, which stores the player's items. It has a sign while the player can pay for more capacity.</summary>
public sealed class BarnEntityBehaviour : CityBuildingBehaviour
{
    /// <summary>The next storage level and its price. Cached until the barn has reached it, because tooltips are updated whenever the items change.</summary>
    int _nextStorageLevel;
    ItemStack[] _nextStorageLevelCost = [];

    public override bool HasSkinScreen => true;

    /// <summary>Shows the sign for more capacity if the player can pay for it. Otherwise, shows the same tooltips as other buildings.</summary>
    public override void UpdateTooltips()
    {
        // Either the sign for more capacity or the offer of the building's next level. Both have the same type, and one can stay in place of the other.
        var current = activeTooltip as UpgradeCityBuildingTooltip;
        if (CanIncreaseStorage())
        {
            if (current == null)
                ShowIncreaseStorageTooltip();
            return;
        }
        // The base class would keep the sign as its own offer, even if the next level can't be built yet.
        if (!CanUpgradeNow)
            current?.Close();
        base.UpdateTooltips();
    }

    protected override Task OnTapBuilt() => ScreenController.Screen<InventoryScreen>().Show();

    bool CanIncreaseStorage()
    {
        var wallet = Inventory.InstanceReadonly;
        if (wallet.storageLevel >= _nextStorageLevel)
        {
            if (BarnStorage.NextLevel is not { } next)
                return false;
            (_nextStorageLevel, _nextStorageLevelCost) = (wallet.storageLevel + 1, next.cost);
        }
        return wallet.Enough(_nextStorageLevelCost);
    }

    void ShowIncreaseStorageTooltip()
    {
        // The sign is larger than the offer of a building's next level.
        var sign = AddActiveTooltip(new UpgradeCityBuildingTooltip(icon: "farmBarn") { Object = { Scale = new(1.3f) } });
        sign.SetLocked(false);
        sign.Show(this).Forget();
    }
}
