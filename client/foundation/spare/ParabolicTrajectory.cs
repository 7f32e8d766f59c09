namespace Corvane;

/// <param name="gravityArc">The height of the arc, as a fraction of the distance.</param>
public sealed class ParabolicTrajectory(Vector3 start, Vector3 end, float gravityArc = ParabolicTrajectory.DefaultArc) : Trajectory(start, end)
{
    const float DefaultArc = .1f;

    public override Vector3 GetPoint(float progress) => GetParabolicPosition(start, end, progress, gravityArc);

    /// <param name="progress">0 at the start, 1 at the end. Outside this range, the point is straight below the start or the end.</param>
    public static Vector3 GetParabolicPosition(Vector3 start, Vector3 end, float progress, float gravityArc = DefaultArc)
    {
        float fromTop = 2 * (progress - .5f);
        float height = (1 - fromTop * fromTop) * Vector3.Distance(start, end) * gravityArc;
        return Vector3.Lerp(start, end, Math.Clamp(progress, 0, 1)) + new Vector3(0, height, 0);
    }
}
