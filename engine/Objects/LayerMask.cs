/*
 * Stores a set of layers as 32 bits, one for each layer number, so that combining and testing sets
 * are single bit operations.
 */
namespace Engine;

/// <summary>A set of layers.</summary>
public readonly record struct LayerMask
{
    uint Bits { get; init; }

    public static LayerMask All => new() { Bits = uint.MaxValue };
    public static LayerMask None => default;

    public static LayerMask Of(params ReadOnlySpan<Layer> layers)
    {
        var mask = None;
        foreach (var layer in layers)
            mask |= layer;
        return mask;
    }

    /// <summary>
    /// Layer number 3 becomes 1u &lt;&lt; 3 = 8.
    /// </summary>
    public static implicit operator LayerMask(Layer layer) => new() { Bits = 1u << layer.Number };
    public static LayerMask operator |(LayerMask a, LayerMask b) => new() { Bits = a.Bits | b.Bits };
    /// <summary>
    /// Also sets the bits of numbers not yet assigned, so layers named later are included.
    /// </summary>
    public static LayerMask operator ~(LayerMask mask) => new() { Bits = ~mask.Bits };
    public bool Contains(Layer layer) => (Bits & 1u << layer.Number) != 0;
}
