namespace Corvane;

/// <summary>The upgrades that players can buy for a factory.</summary>
public class RecipesUpgradesData : GameItemContainer<RecipesUpgradeData>, IHasPrerequisites
{
    /// <summary>The player level that unlocks the upgrades.</summary>
    public int level;

    /// <summary>The total number of steps of all upgrades. Each step raises the factory's upgrade level by one.</summary>
    public int Count => elements.Sum(upgrade => upgrade.MaxSteps);

    public Requirement? GetRequirement() => Requirement.Level(level, CompareType.GreaterOrEqual);

    /// <summary>Returns the upgrade of the given type, or null if the factory doesn't have one.</summary>
    /// <remarks>Called often, so it avoids allocating a delegate.</remarks>
    public RecipesUpgradeData? GetUpgrade(RecipesUpgradeType type)
    {
        foreach (var upgrade in elements)
            if (upgrade.type == type)
                return upgrade;
        return null;
    }

    public int GetMaxUpgraded(int value, RecipesUpgradeType type) => GetUpgrade(type)?.GetMaxUpgraded(value) ?? value;
}
