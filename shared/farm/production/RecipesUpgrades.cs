using Corvane.Modules;

namespace Corvane;

/// <summary>The upgrades bought for one factory's recipes.</summary>
[SharedSerializable]
public sealed class RecipesUpgrades
{
    internal int level = 1;

    /// <summary>Steps bought of each upgrade.</summary>
    internal FileIdCollection<int> stepsByUpgrade = new();

    /// <summary>When each step of shorter duration was bought, oldest first.</summary>
    internal List<Timestamp> durationUpgradeTime = [];

    public int Level => level;

    public IEnumerable<FileId> Active => stepsByUpgrade.Keys;

    public bool CanUpgrade(RecipesUpgradeData upgrade) => stepsByUpgrade[upgrade.fileId] < upgrade.GetSteps(level);

    /// <summary>Makes anew what a stored one lacks.</summary>
    internal void Repair()
    {
        stepsByUpgrade ??= new();
        durationUpgradeTime ??= [];
    }

    /// <summary>Counts one step and lets it take effect.</summary>
    public void Upgrade(FactoryRecipesData recipes, RecipesUpgradeData upgrade)
    {
        // Before the step is counted: each factory grows from the old size to the next.
        if (upgrade.type == RecipesUpgradeType.Storage)
            foreach (var factory in Recipes.Instance.GetAllRecipeHosts(recipes, readOnly: false).OfType<RecipeHostFactory>())
                factory.UpgradeStorage();
        if (upgrade.type == RecipesUpgradeType.Duration)
            durationUpgradeTime.Add(Timestamp.Now);
        level++;
        stepsByUpgrade[upgrade.fileId]++;
    }
}
