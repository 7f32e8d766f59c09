using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Story;

namespace Corvane.Town;

/// <summary>The academy, where the player upgrades factories. Its signs show the progress of the tale that unlocks it, and affordable upgrades.</summary>
public sealed class AcademyEntityBehaviour : CityBuildingBehaviour
{
    UpgradeProductionTooltip? _upgradeProductionTooltip;
    TaleTooltip? _taleTooltip;

    /// <summary>Whether the academy is built and at least one factory meets the requirements for an upgrade.</summary>
    public bool PrerequisitesCompleted => isBuilt && GetUpgradesRequirement([.. UpgradesCenterScreen.GetData()]) is null;

    /// <summary>Whether construction signs may appear. False while the player must finish a tale before the academy can be built.</summary>
    public override bool CanShowTooltip => !HasTaleRequirement && base.CanShowTooltip;

    bool HasTaleRequirement => Missing?.GetRequirementByType(Requirement.Type.Tale) is not null;

    protected override void UpdateSigns()
    {
        ShowSign(ref _taleTooltip, sceneSlot.requiredTale.ToVariant() is { } tale && Tales.InstanceReadonly.IsActive(tale));
        ShowSign(ref _upgradeProductionTooltip, isBuilt && GameScenePlayerMap.Get(Scene) is { CanUpgradeFactory: true });
    }

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        OwnWhileSpawned(Tales.Follow(UpdateTooltips));
    }

    protected override async Task ShowBuildingScreen()
    {
        if (HasTaleRequirement && sceneSlot.requiredTale.ToVariant() is { } tale)
        {
            await (tale.GetRequirement() is null ? TaleScreen.OpenByClick() : ScreenController.Screen<UnlockTalesScreen>().Show(tale));
            return;
        }
        UpgradesCenterItemViewData[] factories = [.. UpgradesCenterScreen.GetData()];
        var missing = GetUpgradesRequirement(factories);
        if (!isBuilt || missing is not null)
            await OfferToBuild(missing);
        else
            await ScreenController.Screen<UpgradesCenterScreen>().Show(factories);
    }

    /// <summary>Returns the unmet requirements for using the academy, or null. While no factory can be upgraded, includes those of the first upgrade.</summary>
    Requirement? GetUpgradesRequirement(UpgradesCenterItemViewData[] factories)
    {
        var missing = Requirement.District(District.Id) + GetRequirementWithDependencies();
        return factories.Length == 0 || Array.Exists(factories, factory => factory.Requirement is null) ? missing : missing + factories[0].Requirement;
    }
}
