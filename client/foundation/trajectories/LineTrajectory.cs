namespace Corvane;

/// <summary>Straight ahead.</summary>
public sealed class LineTrajectory(Vector3 start = default, Vector3 end = default) : Trajectory(start, end)
{
    static readonly LineTrajectory Shared = new();

    /// <summary>Always the same object, which the next call changes.</summary>
    public static LineTrajectory FromTo(Vector3 from, Vector3 to)
    {
        Shared.start = from;
        Shared.end = to;
        return Shared;
    }

    public override void Approximate(List<Vector3> points)
    {
        points.Clear();
        points.Add(start);
        points.Add(end);
    }
}
