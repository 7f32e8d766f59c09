namespace Corvane.Farm;

/// <summary>The new type of road for some cells of one <see cref="RoadBehaviour"/>.</summary>
public sealed class RoadChange
{
    public byte roadBlockId;
    public sbyte roadLevel;
    public byte[] roadIndexes = [];
}
