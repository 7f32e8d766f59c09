namespace Corvane.Farm;

/// <summary>A cell on which a road can lie.</summary>
public sealed class RoadCell(RoadBehaviour block, byte index)
{
    /// <summary>Its number in its block, as profiles store it.</summary>
    public byte RoadId => index;

    public RoadBehaviour RoadBeh => block;

    public RoadLevel RoadLvl { get; internal set; } = RoadLevel.None;

    /// <summary>Where the road goes on.</summary>
    public RoadBehaviour.DirectionType DirType { get; internal set; }

    public bool IsEmpty => RoadLvl == RoadLevel.None;

    /// <summary>What is seen of it.</summary>
    internal SceneObject? Paving { get; set; }
}
