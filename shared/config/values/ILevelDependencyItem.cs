namespace Corvane;

/// <summary>A row in a table of values by level, usually the player's level.</summary>
public interface ILevelDependencyItem
{
    int Level { get; }
    object? Value { get; }
}

/// <summary>A row in a table of values by level, with values of type <typeparamref name="T"/>.</summary>
public interface ILevelDependencyItem<out T>
{
    int Level { get; }
    T Value { get; }
}
