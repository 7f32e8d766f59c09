namespace Corvane;

/// <summary>One kind of factory upgrade, bought step by step.</summary>
public class RecipesUpgradeData : GameItemComponent
{
    public RecipesUpgradeType type;
    public Icon icon = new();

    /// <summary>What each step changes: percent for experience, money and duration, units for slots and storage.</summary>
    public int step;

    /// <summary>How many steps may be bought, by the factory's upgrade level.</summary>
    public StepsLevelDependencyItem[] stepsByLevel = [];
}
