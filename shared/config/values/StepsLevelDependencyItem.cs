namespace Corvane;

/// <summary>A row of <see cref="RecipesUpgradeData.stepsByLevel"/>: a factory's upgrade level and the maximum number of steps at this level.</summary>
public struct StepsLevelDependencyItem : ILevelDependencyItem<int>
{
    public int stepsCount;
    public int unlockLevel;

    readonly int ILevelDependencyItem.Level => unlockLevel;
    readonly int ILevelDependencyItem<int>.Value => stepsCount;
}
