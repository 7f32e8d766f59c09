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

    public bool InPercentage => type is RecipesUpgradeType.Exp or RecipesUpgradeType.Money or RecipesUpgradeType.Duration;

    public int MaxSteps => stepsByLevel.GetMaxValue(0);

    /// <summary>The upgrade level that opens the last steps.</summary>
    public int MaxLevel => stepsByLevel.GetMaxLevel();

    /// <summary>Steps that may be bought at an upgrade level.</summary>
    public int GetSteps(int level) =>
        stepsByLevel.GetAtLevel(level, 0, static (int a, int b, float t) => (int)MathF.Floor(LevelDependencyExt.Lerp(a, b, t)));

    /// <summary>A value after so many steps. Percentages are rounded up, in single precision.</summary>
    public int GetUpgraded(int value, int steps) =>
        value + (InPercentage ? (int)MathF.Ceiling((float)(steps * step) / 100 * value) : steps * step);

    public int GetMaxUpgraded(int value) => GetUpgraded(value, MaxSteps);
}
