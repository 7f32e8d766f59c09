namespace Corvane;

/// <summary>The value that a factory upgrade improves.</summary>
public enum RecipesUpgradeType
{
    Exp = 0,
    Money = 1,
    Duration = 2,

    /// <summary>The number of queue slots. Screens can show this upgrade, but it has no effect.</summary>
    Slots = 3,

    Storage = 4,
}
