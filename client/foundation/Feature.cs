namespace Corvane;

/// <summary>What a feature adds to the game: one class in its folder derives from it, and is found by itself.</summary>
public abstract class Feature
{
    /// <summary>Read once in a process, before the first start of the game. They make anew what each run needs.</summary>
    public abstract IEnumerable<IFeaturePart> Parts { get; }
}

/// <summary>Something that a feature adds. Whoever takes it has a type for it, and asks <see cref="Features"/> for all of that type.</summary>
public interface IFeaturePart;

/// <summary>One whose place among those of its type matters.</summary>
public interface IOrderedPart : IFeaturePart
{
    /// <summary>The lowest comes first. No two of a type have the same.</summary>
    int Order { get; }
}
