namespace Corvane;

/// <summary>How many steps of a factory upgrade are open from an upgrade level on.</summary>
public struct StepsLevelDependencyItem : ILevelDependencyItem<int>, ILevelDependencyItem
{
    public int stepsCount;
    public int unlockLevel;

    readonly int ILevelDependencyItem<int>.Level => unlockLevel;
    readonly int ILevelDependencyItem.Level => unlockLevel;
    readonly int ILevelDependencyItem<int>.Value => stepsCount;
    readonly object ILevelDependencyItem.Value => stepsCount;
}
