namespace Engine;

/// <summary>Shows what lies below it only inside its own rectangle or shape.</summary>
internal interface IMask
{
    /// <summary>The graphic beside it is the shape, if there is one.</summary>
    bool HasShape { get; }

    float Softness { get; }
}
