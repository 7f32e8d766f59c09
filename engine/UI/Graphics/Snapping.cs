namespace Engine;

/// <summary>Which points of a graphic are moved to whole pixels so that it looks sharp. Only used on screen, if the graphic isn't rotated or scaled.</summary>
public enum Snapping
{
    None,

    /// <summary>Only the pivot is moved to a whole pixel. Used for text.</summary>
    Origin,

    /// <summary>Every vertex is moved to a whole pixel. Used for nine-slice images and shapes.</summary>
    Corners,
}
