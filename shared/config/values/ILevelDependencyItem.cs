namespace Corvane;

/// <summary>A row of a table by player level.</summary>
public interface ILevelDependencyItem
{
    int Level { get; }
    object? Value { get; }
}

/// <summary>A row of a table by player level whose values are of one type.</summary>
public interface ILevelDependencyItem<out T>
{
    int Level { get; }
    T Value { get; }
}
