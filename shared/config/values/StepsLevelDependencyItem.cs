namespace Corvane;

/// <summary>The number of steps of a factory upgrade that players can buy from the factory's upgrade level <see cref="unlockLevel"/> on.</summary>
public struct StepsLevelDependencyItem : ILevelDependencyItem<int>, ILevelDependencyItem
{
    public int stepsCount;
    public int unlockLevel;

    readonly int ILevelDependencyItem<int>.Level => unlockLevel;
    readonly int ILevelDependencyItem.Level => unlockLevel;
    readonly int ILevelDependencyItem<int>.Value => stepsCount;
    readonly object ILevelDependencyItem.Value => stepsCount;
}
