namespace Engine;

/// <summary>How a canvas chooses its scale if the window has another aspect ratio than <see cref="Canvas.ReferenceSize"/>.</summary>
public enum ScaleMatch
{
    /// <summary>Mixes the scales of width and height as <see cref="Canvas.HeightWeight"/> says.</summary>
    Mixed,

    /// <summary>The whole reference size fits into the window, with extra space on one axis.</summary>
    Smaller,

    /// <summary>An area of the reference size fills the whole window, but can extend beyond it on one axis.</summary>
    Larger,
}
