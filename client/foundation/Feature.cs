namespace Corvane;

/// <summary>Registers what a feature adds to the game. Each feature has one derived class in its folder, which is found automatically.</summary>
public abstract class Feature
{
    /// <summary>The parts that the feature adds. They are kept when the game restarts, so they must not hold objects that belong to one run.</summary>
    public abstract IEnumerable<IFeaturePart> Parts { get; }
}

/// <summary>Something that a feature adds to the game. Each kind has its own type, and <see cref="Features.All{T}"/> returns all parts of a type.</summary>
public interface IFeaturePart;

/// <summary>A part with a fixed position among the parts of its type, such as a component of the HUD.</summary>
public interface IOrderedPart : IFeaturePart
{
    /// <summary>The position among the parts of the same type. Parts with lower numbers come first, and each number can be used only once.</summary>
    int Order { get; }
}
