using Corvane.Modules;

namespace Corvane;

// The upgrades of a factory, which players buy in the academy. One kind of upgrade enlarges the shelf for finished products.
// The queue and the shelf themselves are in the main part of this class.
public sealed partial class RecipeHostFactory
{
    /// <summary>The unmet requirements for upgrading the factory. Null if all are met, or if the factory has no upgrades.</summary>
    /// <remarks>Players buy upgrades in the academy, with materials from the sorting yard, so both must be built.</remarks>
    public Requirement? UpgradesRequirement => data.upgrades is not { } upgrades
        ? null
        : AcademyRequirement() + BlastData.Instance.GetRequirement() + upgrades.GetRequirement();

    /// <summary>Returns the number of products for which the shelf has room, including all upgrades.</summary>
    public int GetUpgradedStorageCount() =>
        Recipes.InstanceReadonly.GetUpgraded(data, data.bufferStorage, RecipesUpgradeType.Storage);

    /// <summary>Returns whether the factory has upgrades of this type that the player hasn't bought yet.</summary>
    public bool CanUpgrade(RecipesUpgradeType type) =>
        data.upgrades?.GetUpgrade(type) is { } upgrade
        && Recipes.InstanceReadonly.GetUpgradeSteps(data, upgrade.fileId) < upgrade.MaxSteps;

    /// <summary>Enlarges the shelf by one upgrade step. Must be called before the step is counted in <see cref="RecipesUpgrades"/>.</summary>
    public void UpgradeStorage()
    {
        var upgrade = data.upgrades!.GetUpgrade(RecipesUpgradeType.Storage)!;
        int steps = Recipes.InstanceReadonly.GetUpgradeSteps(data, upgrade.fileId);
        int newSize = upgrade.GetUpgraded(data.bufferStorage, steps + 1);
        if (newSize > data.MaxStorageCount)
            Fail(QUEUE_SIZE_LIMIT);

        CollapseAndApply();
        // Production stops while the shelf is full. Now that there is room again, the next recipe starts.
        bool wasShelfFull = ready == GetUpgradedStorageCount();
        if (wasShelfFull)
            StartNow();
        ResizeQueue(slotCount, newSize);
    }

    static Requirement? AcademyRequirement()
    {
        var academy = CityData.Instance.GetFirstSceneId(GlobalConfigs.Instance.slots.academy);
        return academy == SceneId.None ? null : Requirement.CityBuildingUnlockedAndBuilt(academy);
    }
}
