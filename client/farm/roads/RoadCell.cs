using Corvane.World;

namespace Corvane.Farm;

/// <summary>A cell on which a road can lie.</summary>
public sealed class RoadCell(RoadBehaviour block, byte index, GameTile? ground)
{
    /// <summary>Its number in its block, as profiles store it.</summary>
    public byte RoadId => index;

    /// <summary>What covers it from the start. It is seen again when a road is taken away.</summary>
    public GameTile? Ground => ground;

    public RoadBehaviour RoadBeh => block;

    public RoadLevel RoadLvl { get; internal set; } = RoadLevel.None;

    /// <summary>Where the road goes on.</summary>
    public RoadBehaviour.DirectionType DirType { get; internal set; }

    public bool IsEmpty => RoadLvl == RoadLevel.None;
}
