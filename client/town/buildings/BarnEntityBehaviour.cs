using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Town;

namespace Corvane.Town;

/// <summary>The barn, which stores the player's items. It has a sign while the player can pay for more capacity.</summary>
public sealed class BarnEntityBehaviour : CityBuildingBehaviour
{
    const float SignScale = 1.3f;

    int _nextStorageLevel;
    ItemStack[] _nextStorageLevelCost = [];

    public override bool HasSkinScreen => true;

    public override void UpdateTooltips()
    {
        if (CanIncreaseStorage())
        {
            ShowIncreaseStorageTooltip();
            return;
        }
        if (!CanUpgradeNow)
            (activeTooltip as UpgradeCityBuildingTooltip)?.Close();
        base.UpdateTooltips();
    }

    protected override Task OnTapBuilt() => ScreenController.Screen<InventoryScreen>().Show();

    bool CanIncreaseStorage()
    {
        var wallet = Inventory.InstanceReadonly;
        if (wallet.storageLevel >= _nextStorageLevel)
        {
            if (GlobalConfigs.Instance.storage.At(wallet.storageLevel + 1) is not { } next)
                return false;
            (_nextStorageLevel, _nextStorageLevelCost) = (wallet.storageLevel + 1, next.cost);
        }
        return wallet.Enough(_nextStorageLevelCost);
    }

    void ShowIncreaseStorageTooltip()
    {
        if (activeTooltip is UpgradeCityBuildingTooltip)
            return;
        var tooltip = AddActiveTooltip(new UpgradeCityBuildingTooltip("farmBarn") { Object = { Scale = new(SignScale) } });
        tooltip.SetLocked(false);
        tooltip.Show(this).Forget();
    }
}
