namespace Corvane.Streets;

/// <summary>An obstacle on the road, for which vehicles wait.</summary>
public interface ITrafficObstacle
{
    /// <summary>The position in the traffic jam: 0 for the obstacle that causes it, 1 for the first vehicle that waits.</summary>
    int InJamIndex { get; }

    /// <summary>Whether vehicles wait for the obstacle without a time limit. Otherwise, a vehicle disappears when it has waited for some seconds.</summary>
    /// <remarks>The delivery scooter doesn't wait for such an obstacle. It disappears, and reappears at the end of its path.</remarks>
    bool IsForceJam { get; }
}
