namespace Corvane;

/// <summary>What an upgrade of a factory's recipes improves.</summary>
public enum RecipesUpgradeType
{
    Exp = 0,
    Money = 1,
    Duration = 2,
    Slots = 3,
    Storage = 4,
}
