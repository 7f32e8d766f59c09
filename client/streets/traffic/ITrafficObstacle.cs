namespace Corvane.Streets;

/// <summary>What vehicles queue behind.</summary>
public interface ITrafficObstacle
{
    /// <summary>Its place in the queue; 0 at the head.</summary>
    int InJamIndex { get; }

    /// <summary>One waits behind it however long it takes.</summary>
    bool IsForceJam { get; }
}
