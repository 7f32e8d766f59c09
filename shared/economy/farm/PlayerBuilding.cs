namespace Corvane;

/// <summary>A building or a decoration of the farm.</summary>
public sealed class PlayerBuilding : PlayerEntity
{
    /// <summary>Negative while under construction.</summary>
    public int step { get; internal set; }

    /// <summary>End of the running step of the construction.</summary>
    public Timestamp stepTime { get; internal set; }

    public Duration buildDuration { get; internal set; }
}
