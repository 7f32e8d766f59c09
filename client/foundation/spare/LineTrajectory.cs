/*
 * Reduces the drawn path to its two ends, which suffice for a straight line.
 */
namespace Corvane;

public sealed class LineTrajectory(Vector3 start, Vector3 end) : Trajectory(start, end)
{
    public override void Approximate(List<Vector3> points)
    {
        points.Clear();
        points.Add(start);
        points.Add(end);
    }
}
