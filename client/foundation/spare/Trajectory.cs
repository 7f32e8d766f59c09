namespace Corvane;

/// <summary>A way through the air, asked for by a progress from 0 at its start to 1 at its end.</summary>
public abstract class Trajectory(Vector3 start, Vector3 end)
{
    const int Steps = 20;

    public Vector3 start = start;
    public Vector3 end = end;

    /// <summary>How steeply the straight line to the end rises, in degrees.</summary>
    public virtual float verticalAngle => (end - start).VerticalAngle();

    public virtual Vector3 GetPoint(float progress) => Vector3.Lerp(start, end, Math.Clamp(progress, 0, 1));

    /// <summary>Fills the list with points to draw the way by.</summary>
    public virtual void Approximate(List<Vector3> points)
    {
        points.Clear();
        for (int i = 0; i <= Steps; i++)
            points.Add(GetPoint(i / (float)Steps));
    }
}
