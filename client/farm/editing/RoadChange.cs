namespace Corvane.Farm;

/// <summary>A change of road cells: which cells of a block now have which type of road.</summary>
public sealed class RoadChange
{
    public byte roadBlockId;
    public sbyte roadLevel;
    public byte[] roadIndexes = [];
}
