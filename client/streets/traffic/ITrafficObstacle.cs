namespace Corvane.Streets;

/// <summary>Something on the road for which vehicles wait.</summary>
public interface ITrafficObstacle
{
    /// <summary>The position in the queue. 0 is the first one.</summary>
    int InJamIndex { get; }

    /// <summary>Whether vehicles wait here without a time limit. Otherwise, they disappear after some seconds.</summary>
    bool IsForceJam { get; }
}
