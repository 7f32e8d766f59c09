namespace Corvane;

/// <summary>The number of steps that players can buy of a factory upgrade, once the factory has reached a certain upgrade level.</summary>
public struct StepsLevelDependencyItem : ILevelDependencyItem<int>, ILevelDependencyItem
{
    public int stepsCount;
    public int unlockLevel;

    readonly int ILevelDependencyItem<int>.Level => unlockLevel;
    readonly int ILevelDependencyItem.Level => unlockLevel;
    readonly int ILevelDependencyItem<int>.Value => stepsCount;
    readonly object ILevelDependencyItem.Value => stepsCount;
}
