namespace Corvane;

/// <summary>A factory upgrade that players buy in several steps, such as faster production.</summary>
public class RecipesUpgradeData : GameItemComponent
{
    public RecipesUpgradeType type;
    public Icon icon = new();

    /// <summary>The change per step: a percentage for experience, money and duration, otherwise a number of slots.</summary>
    public int step;

    /// <summary>The maximum number of steps that the player can own, by the factory's upgrade level. That level rises with every step of any upgrade.</summary>
    public StepsLevelDependencyItem[] stepsByLevel = [];

    public bool InPercentage => type is RecipesUpgradeType.Exp or RecipesUpgradeType.Money or RecipesUpgradeType.Duration;

    public int MaxSteps => stepsByLevel.GetMaxValue(0);

    /// <summary>The factory's <see cref="RecipesUpgrades.Level"/> at which all steps of this upgrade become available.</summary>
    public int MaxLevel => stepsByLevel.GetMaxLevel();

    /// <summary>Returns how many steps of this upgrade the player can own at the given <see cref="RecipesUpgrades.Level"/>.</summary>
    public int GetSteps(int level) =>
        stepsByLevel.GetAtLevel(level, 0, static (int a, int b, float t) => (int)MathF.Floor(LevelDependencyExt.Lerp(a, b, t)));

    /// <summary>Returns the first <see cref="RecipesUpgrades.Level"/> at which the player can buy another step of this upgrade.</summary>
    /// <param name="steps">The number of steps that the player has bought. If these are all, returns <paramref name="level"/>.</param>
    /// <param name="level">The current level. The result is never lower.</param>
    public int GetLevelForNextStep(int steps, int level)
    {
        if (steps >= MaxSteps)
            return level;
        int needed = level;
        while (needed < MaxLevel && GetSteps(needed) <= steps)
            needed++;
        return needed;
    }

    /// <summary>Applies the given number of steps of this upgrade to a value. Percentages are calculated as floats and rounded up.</summary>
    public int GetUpgraded(int value, int steps) =>
        value + (InPercentage ? (int)MathF.Ceiling((float)(steps * step) / 100 * value) : steps * step);

    public int GetMaxUpgraded(int value) => GetUpgraded(value, MaxSteps);
}
