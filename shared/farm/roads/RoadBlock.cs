namespace Corvane;

/// <summary>The roads in a block of up to 32 cells. For each road level, a bit mask contains one bit for each cell.</summary>
[SharedSerializable]
public sealed class RoadBlock
{
    public const int roadsMasksAmount = 2;
    public const int Cells = 32;

    public uint[] RoadsMasks { get; internal set; } = new uint[roadsMasksAmount];

    /// <summary>Replaces data that is missing in a stored profile.</summary>
    internal void Repair()
    {
        var masks = RoadsMasks ?? [];
        if (masks.Length < roadsMasksAmount)
            Array.Resize(ref masks, roadsMasksAmount);
        RoadsMasks = masks;
    }

    public void SetRoads(int level, IReadOnlyCollection<byte> indexes)
    {
        RemoveRoads(indexes);
        if (level < 0)
            return;
        foreach (byte index in indexes)
            RoadsMasks[level] |= 1u << index;
    }

    public void RemoveRoads(IReadOnlyCollection<byte> indexes)
    {
        for (int mask = 0; mask < RoadsMasks.Length; mask++)
            foreach (byte index in indexes)
                RoadsMasks[mask] &= ~(1u << index);
    }

    public bool HasRoad(int index, out int level)
    {
        level = index is < 0 or >= Cells ? -1 : Array.FindIndex(RoadsMasks, mask => (mask & (1u << index)) != 0);
        return level >= 0;
    }
}
