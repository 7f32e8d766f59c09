using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Story;
using Corvane.Modules;

namespace Corvane.Town;

/// <summary>The academy, where factories learn. A sign over it tells how far the tale is that opens it, and later when the player can pay for the next lesson.</summary>
public sealed class AcademyEntityBehaviour : CityBuildingBehaviour
{
    UpgradeProductionTooltip? _upgradeProductionTooltip;
    TaleTooltip? _taleTooltip;

    /// <summary>It stands, and some factory may learn.</summary>
    public bool PrerequisitesCompleted => isBuilt && GetUpgradesRequirement([.. UpgradesCenterScreen.GetData()]) is null;

    /// <summary>While a tale has to be told first, nothing is offered here.</summary>
    public override bool CanShowTooltip => !HasTaleRequirement && base.CanShowTooltip;

    bool HasTaleRequirement => Missing?.GetRequirementByType(Requirement.Type.Tale) is not null;

    protected override void UpdateSigns()
    {
        _taleTooltip = ShowSign(sceneSlot.requiredTale.ToVariant() is { } tale && Tales.InstanceReadonly.IsActive(tale), _taleTooltip);
        _upgradeProductionTooltip = ShowSign(isBuilt && GameScenePlayerMap.Get(Scene) is { CanUpgradeFactory: true }, _upgradeProductionTooltip);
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
            await (tale.GetRequirement() is null ? TaleScreen.Open() : ScreenController.Screen<UnlockTalesScreen>().Show(tale));
            return;
        }
        UpgradesCenterItemViewData[] factories = [.. UpgradesCenterScreen.GetData()];
        var missing = GetUpgradesRequirement(factories);
        if (!isBuilt || missing is not null)
            await OfferToBuild(missing);
        else
            await ScreenController.Screen<UpgradesCenterScreen>().Show(factories);
    }

    /// <summary>What the player lacks for the lessons; null as soon as one factory can have them.</summary>
    Requirement? GetUpgradesRequirement(UpgradesCenterItemViewData[] factories)
    {
        var missing = Requirement.District(District.Id) + GetRequirementWithDependencies();
        return factories.Length == 0 || Array.Exists(factories, factory => factory.Requirement is null) ? missing : missing + factories[0].Requirement;
    }
}
