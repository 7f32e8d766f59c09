namespace Corvane;

/// <summary>What becomes of the scenes that are there when another one is loaded.</summary>
public enum SceneMode
{
    /// <summary>They go.</summary>
    Single,
    Additive,
}
