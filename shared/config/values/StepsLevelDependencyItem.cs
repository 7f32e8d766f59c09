namespace Corvane;

/// <summary>A row in the table that limits the steps of a factory upgrade, depending on the upgrade level of the factory.</summary>
public struct StepsLevelDependencyItem : ILevelDependencyItem<int>, ILevelDependencyItem
{
    public int stepsCount;
    public int unlockLevel;

    readonly int ILevelDependencyItem<int>.Level => unlockLevel;
    readonly int ILevelDependencyItem.Level => unlockLevel;
    readonly int ILevelDependencyItem<int>.Value => stepsCount;
    readonly object ILevelDependencyItem.Value => stepsCount;
}
