namespace Engine;

/// <summary>How a canvas chooses between the scale of the window's width and that of its height.</summary>
public enum ScaleMatch
{
    /// <summary>By <see cref="Canvas.HeightWeight"/>.</summary>
    Mixed,

    /// <summary>The smaller one: all of the reference size is seen, and more on one axis.</summary>
    Smaller,

    /// <summary>The larger one: never more than the reference size is seen.</summary>
    Larger,
}
