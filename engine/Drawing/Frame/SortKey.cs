namespace Engine;

/// <summary>Numbers that sort draws: sorting layer, order, solid before transparent, then what makes few and right draws.</summary>
static class SortKey
{
    const int LowBits = 35;

    /// <summary>Solid things need no order among themselves, so equal ones come together.</summary>
    public static ulong Solid(SortingLayer layer, int order, Material material, Mesh mesh, int submesh) =>
        Rank(layer, order) | (ulong)(material.Number & 0x7FFF) << 20 | (ulong)(mesh.Number & 0xFFFF) << 4 | (uint)submesh & 15;

    /// <summary>The farthest first, as each lies over what is behind it. Equal distances keep the order of their index.</summary>
    public static ulong Transparent(SortingLayer layer, int order, float distance, int index)
    {
        // The bits of positive floats sort like the floats.
        uint nearness = ~BitConverter.SingleToUInt32Bits(MathF.Max(distance, 0));
        return Rank(layer, order) | 1ul << LowBits | (ulong)(nearness >> 13) << 16 | (uint)index & 0xFFFF;
    }

    static ulong Rank(SortingLayer layer, int order)
    {
        ulong level = (ulong)(Math.Clamp(layer.Level, -2048, 2047) + 2048), place = (ulong)(Math.Clamp(order, short.MinValue, short.MaxValue) - short.MinValue);
        return (level << 16 | place) << LowBits + 1;
    }
}
