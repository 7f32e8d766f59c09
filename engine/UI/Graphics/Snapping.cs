namespace Engine;

/// <summary>What of a graphic is put on whole pixels while it stands straight on the screen.</summary>
public enum Snapping
{
    None,

    /// <summary>Its pivot; the mesh is made of whole pixels from there. For text.</summary>
    Origin,

    /// <summary>Every corner. For slices that were drawn pixel by pixel.</summary>
    Corners,
}
