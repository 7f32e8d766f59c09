/*
 * Replaces whatever the caller's list held with the two ends, which alone describe a straight path
 * exactly.
 */
namespace Corvane;

/// <summary>Straight ahead.</summary>
public sealed class LineTrajectory(Vector3 start = default, Vector3 end = default) : Trajectory(start, end)
{
    static readonly LineTrajectory Shared = new();

    public override void Approximate(List<Vector3> points)
    {
        points.Clear();
        points.Add(start);
        points.Add(end);
    }
}
