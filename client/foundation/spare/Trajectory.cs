namespace Corvane;

/// <summary>A path through the air. Its points depend on a progress from 0 (start) to 1 (end).</summary>
public abstract class Trajectory(Vector3 start, Vector3 end)
{
    const int Steps = 20;

    public Vector3 start = start;
    public Vector3 end = end;

    /// <summary>The angle between the ground and the straight line to the end, in degrees.</summary>
    public virtual float verticalAngle => (end - start).VerticalAngle();

    public virtual Vector3 GetPoint(float progress) => Vector3.Lerp(start, end, Math.Clamp(progress, 0, 1));

    /// <summary>Replaces the content of a list by points along the path, with which the path can be drawn.</summary>
    public virtual void Approximate(List<Vector3> points)
    {
        points.Clear();
        for (int i = 0; i <= Steps; i++)
            points.Add(GetPoint(i / (float)Steps));
    }
}
