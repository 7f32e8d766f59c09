namespace Engine;

/// <summary>Clips the descendants of its object to the object's rectangle or shape.</summary>
internal interface IMask
{
    /// <summary>Whether the mask takes its shape from the graphic on its object. If false, or without a graphic, the mask is the object's rectangle.</summary>
    bool HasShape { get; }

    float Softness { get; }
}
