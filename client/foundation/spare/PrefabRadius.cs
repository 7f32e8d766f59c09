namespace Corvane;

/// <summary>The radius that a decoration covers around its centre, in world units. It is added to the decoration's model.</summary>
public sealed class PrefabRadius : Component
{
    public float Radius { get; init; } = 1;
}
