using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Story;

namespace Corvane.Town;

/// <summary>The academy, where the player upgrades factories. If its lot requires a tale, a click leads to that tale first.</summary>
public sealed class AcademyEntityBehaviour : CityBuildingBehaviour
{
    UpgradeProductionTooltip? _upgradeProductionTooltip;
    TaleTooltip? _taleTooltip;

    /// <summary>Whether the academy is built, and no requirement prevents the player from upgrading factories.</summary>
    public bool PrerequisitesCompleted => isBuilt && GetUpgradesRequirement([.. UpgradesCenterScreen.GetData()]) is null;

    /// <summary>Whether the usual tooltips may appear. False while the player must finish a tale first, because that tale has its own sign.</summary>
    public override bool CanShowTooltip => !HasTaleRequirement && base.CanShowTooltip;

    bool HasTaleRequirement => Missing?.GetRequirementByType(Requirement.Type.Tale) is not null;

    /// <summary>The tale that the player must finish before using the academy. Null if there is none, or if it is finished.</summary>
    TaleData? UnfinishedTale => HasTaleRequirement ? sceneSlot.requiredTale.ToVariant() : null;

    protected override void UpdateSigns()
    {
        ShowSign(ref _taleTooltip, UnfinishedTale is { } tale && Tales.InstanceReadonly.IsActive(tale));
        ShowSign(ref _upgradeProductionTooltip, isBuilt && GameScenePlayerMap.Get(Scene) is { CanUpgradeFactory: true });
    }

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        OwnWhileSpawned(Tales.Follow(UpdateTooltips));
    }

    protected override Task ShowBuildingScreen() => UnfinishedTale is { } tale ? ShowTale(tale) : ShowUpgrades();

    static Task ShowTale(TaleData tale) =>
        tale.GetRequirement() is null ? TaleScreen.OpenByClick() : ScreenController.Screen<UnlockTalesScreen>().Show(tale);

    /// <summary>Opens the screen for upgrading factories. If that isn't possible yet, shows what is missing, or offers to build the academy.</summary>
    async Task ShowUpgrades()
    {
        UpgradesCenterItemViewData[] factories = [.. UpgradesCenterScreen.GetData()];
        var missing = GetUpgradesRequirement(factories);
        if (isBuilt && missing is null)
            await ScreenController.Screen<UpgradesCenterScreen>().Show(factories);
        else
            await OfferToBuild(missing);
    }

    /// <summary>Returns what the player needs before a factory can be upgraded, or null: the unmet requirements of the academy and of the upgrades.</summary>
    Requirement? GetUpgradesRequirement(UpgradesCenterItemViewData[] factories)
    {
        var forAcademy = Requirement.District(District.Id) + GetRequirementWithDependencies();
        // In the game's data, all factories have the same requirement, so it is enough to show that of the first one.
        bool isAnyReady = Array.Exists(factories, factory => factory.Requirement is null);
        var forFactories = isAnyReady ? null : factories.FirstOrDefault()?.Requirement;
        return forAcademy + forFactories;
    }
}
