namespace Corvane;

/// <summary>32 neighbouring cells with one bit each, in a mask for each level of road.</summary>
[SharedSerializable]
public sealed class RoadBlock
{
    public const int roadsMasksAmount = 2;

    public uint[] RoadsMasks { get; internal set; } = new uint[roadsMasksAmount];
}
