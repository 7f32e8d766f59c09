namespace Engine;

/// <summary>Clips the descendants of its object to the object's rectangle or shape.</summary>
internal interface IMask
{
    /// <summary>Whether the graphic on the same object, if there is one, is the mask's shape. Otherwise the rectangle is.</summary>
    bool HasShape { get; }

    float Softness { get; }
}
