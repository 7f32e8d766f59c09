namespace Corvane;

/// <summary>Something that the player must first be allowed to have or do.</summary>
public interface IHasPrerequisites
{
    /// <summary>What is still missing; none when nothing is.</summary>
    Requirement? GetRequirement();
}

/// <summary>The same for things whose needs depend on a value, such as the level of a building.</summary>
public interface IHasPrerequisites<in T>
{
    Requirement? GetRequirement(T value);
}
