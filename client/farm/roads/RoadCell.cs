using Corvane.World;

namespace Corvane.Farm;

/// <summary>A cell in which a road can be built.</summary>
public sealed class RoadCell(RoadBehaviour block, byte index, GameTile? ground)
{
    /// <summary>The index of the cell in its block. Profiles store the road under this index.</summary>
    public byte RoadId => index;

    /// <summary>The original tile of the cell, or null. It becomes visible again when the road is removed.</summary>
    public GameTile? Ground => ground;

    public RoadBehaviour RoadBeh => block;

    public RoadLevel RoadLvl { get; internal set; } = RoadLevel.None;

    public RoadBehaviour.DirectionType DirType { get; internal set; }

    public bool IsEmpty => RoadLvl == RoadLevel.None;
}
