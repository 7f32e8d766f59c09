namespace Corvane;

/// <summary>The value that a factory upgrade improves.</summary>
public enum RecipesUpgradeType
{
    Exp = 0,
    Money = 1,
    Duration = 2,
    Slots = 3,
    Storage = 4,
}
