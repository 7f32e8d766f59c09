namespace Corvane;

/// <summary>Something that the player can only get or do after meeting its requirements.</summary>
public interface IHasPrerequisites
{
    /// <summary>Returns the requirements that the player doesn't meet yet, or null if all are met.</summary>
    Requirement? GetRequirement();
}

/// <summary>Something whose requirements depend on a value, such as the level of a building.</summary>
public interface IHasPrerequisites<in T>
{
    Requirement? GetRequirement(T value);
}
