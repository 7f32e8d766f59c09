namespace Corvane;

/// <summary>The kinds of upgrades that a factory offers.</summary>
public class RecipesUpgradesData : GameItemContainer<RecipesUpgradeData>, IHasPrerequisites
{
    /// <summary>The player level from which the factory may be upgraded.</summary>
    public int level;

    /// <summary>All steps that can be bought, each of which is an upgrade level.</summary>
    public int Count => elements.Sum(upgrade => upgrade.MaxSteps);

    public Requirement? GetRequirement() => Requirement.Level(level, CompareType.GreaterOrEqual);

    /// <remarks>Timers ask for it in every frame, so it makes no delegate.</remarks>
    public RecipesUpgradeData? GetUpgrade(RecipesUpgradeType type)
    {
        foreach (var upgrade in elements)
            if (upgrade.type == type)
                return upgrade;
        return null;
    }

    public int GetMaxUpgraded(int value, RecipesUpgradeType type) => GetUpgrade(type)?.GetMaxUpgraded(value) ?? value;
}
