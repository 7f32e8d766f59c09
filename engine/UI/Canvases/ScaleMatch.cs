namespace Engine;

/// <summary>How a canvas chooses its scale if the window has another aspect ratio than <see cref="Canvas.ReferenceSize"/>.</summary>
public enum ScaleMatch
{
    /// <summary>Mixes the scales of width and height as <see cref="Canvas.HeightWeight"/> says.</summary>
    Mixed,

    /// <summary>The whole reference size fits into the window, with extra space on one axis.</summary>
    Smaller,

    /// <summary>The reference size covers the whole window and may be cut off on one axis.</summary>
    Larger,
}
