namespace Corvane;

/// <summary>The kinds of upgrades that a factory offers.</summary>
public class RecipesUpgradesData : GameItemContainer<RecipesUpgradeData>
{
    /// <summary>The player level from which the factory may be upgraded.</summary>
    public int level;
}
