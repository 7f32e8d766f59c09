namespace Corvane;

/// <summary>What happens to the loaded scenes when another one is loaded.</summary>
public enum SceneMode
{
    /// <summary>The scenes that were loaded before are unloaded.</summary>
    Single,
    Additive,
}
