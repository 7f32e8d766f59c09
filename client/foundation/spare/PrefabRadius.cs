namespace Corvane;

/// <summary>The radius that a decoration covers around its centre, in world units. Add this component to the decoration's model.</summary>
public sealed class PrefabRadius : Component
{
    public float Radius { get; init; } = 1;
}
