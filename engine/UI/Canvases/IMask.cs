namespace Engine;

/// <summary>Clips the descendants of its object to the object's rectangle or shape.</summary>
internal interface IMask
{
    /// <summary>Whether the mask has the shape of the graphic on the same object, if there is one. Otherwise it is always the rectangle.</summary>
    bool HasShape { get; }

    float Softness { get; }
}
