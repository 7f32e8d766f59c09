namespace Corvane;

/// <summary>On the look of a decoration: how far it reaches around its middle, in units of the world.</summary>
public sealed class PrefabRadius : Component
{
    public float Radius { get; init; } = 1;
}
