namespace Engine;

/// <summary>Computes keys that sort the items of a view: by sorting layer, then by order, then solid items before transparent ones.</summary>
static class SortKey
{
    const int LowBits = 35;

    /// <summary>Returns the key of a solid item. Items with the same material and mesh follow one another, so that they can be drawn together.</summary>
    public static ulong Solid(SortingLayer layer, int order, Material material, Mesh mesh, int submesh) =>
        Rank(layer, order) | (ulong)(material.Number & 0x7FFF) << 20 | (ulong)(mesh.Number & 0xFFFF) << 4 | (uint)submesh & 15;

    /// <summary>Returns the key of a transparent item. Farther items are drawn first. Items at the same distance keep the order of their indices.</summary>
    public static ulong Transparent(SortingLayer layer, int order, float distance, int index)
    {
        // Read as integers, positive floats keep their order. The bits are inverted, because distant items are drawn first.
        uint nearness = ~BitConverter.SingleToUInt32Bits(MathF.Max(distance, 0));
        return Rank(layer, order) | 1ul << LowBits | (ulong)(nearness >> 13) << 16 | (uint)index & 0xFFFF;
    }

    static ulong Rank(SortingLayer layer, int order)
    {
        ulong level = (ulong)(Math.Clamp(layer.Level, -2048, 2047) + 2048),
            orderBits = (ulong)(Math.Clamp(order, short.MinValue, short.MaxValue) - short.MinValue);
        return (level << 16 | orderBits) << LowBits + 1;
    }
}
