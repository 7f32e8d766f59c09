namespace Corvane;

/// <summary>A row of a table: the maximum number of steps of a factory upgrade at one upgrade level of the factory.</summary>
public struct StepsLevelDependencyItem : ILevelDependencyItem<int>, ILevelDependencyItem
{
    public int stepsCount;
    public int unlockLevel;

    readonly int ILevelDependencyItem<int>.Level => unlockLevel;
    readonly int ILevelDependencyItem.Level => unlockLevel;
    readonly int ILevelDependencyItem<int>.Value => stepsCount;
    readonly object ILevelDependencyItem.Value => stepsCount;
}
