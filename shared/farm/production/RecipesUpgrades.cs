using Corvane.Modules;

namespace Corvane;

/// <summary>The upgrades that the player has bought for one kind of factory.</summary>
[SharedSerializable]
public sealed class RecipesUpgrades
{
    internal int level = 1;

    /// <summary>The number of steps bought of each upgrade.</summary>
    internal FileIdCollection<int> stepsByUpgrade = new();

    /// <summary>The time at which the player bought each step that shortens production, oldest first.</summary>
    internal List<Timestamp> durationUpgradeTime = [];

    public int Level => level;

    public IEnumerable<FileId> Active => stepsByUpgrade.Keys;

    public bool CanUpgrade(RecipesUpgradeData upgrade) => stepsByUpgrade[upgrade.fileId] < upgrade.GetSteps(level);

    /// <summary>Replaces data that is missing in a stored profile.</summary>
    internal void Repair()
    {
        stepsByUpgrade ??= new();
        durationUpgradeTime ??= [];
    }

    /// <summary>Adds one step of an upgrade and applies its effect to all factories of this kind.</summary>
    public void Upgrade(FactoryRecipesData recipes, RecipesUpgradeData upgrade)
    {
        // UpgradeStorage calculates the new size of the shelf from the steps bought so far, so it must run before this step is counted below.
        if (upgrade.type == RecipesUpgradeType.Storage)
            foreach (var factory in Recipes.Instance.GetAllRecipeHosts(recipes, readOnly: false).OfType<RecipeHostFactory>())
                factory.UpgradeStorage();
        if (upgrade.type == RecipesUpgradeType.Duration)
            durationUpgradeTime.Add(Timestamp.Now);
        level++;
        stepsByUpgrade[upgrade.fileId]++;
    }
}
