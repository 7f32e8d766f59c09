namespace Corvane.Farm;

/// <summary>What has become of the road cells of a block.</summary>
public sealed class RoadChange
{
    public byte roadBlockId;
    public sbyte roadLevel;
    public byte[] roadIndexes = [];
}
