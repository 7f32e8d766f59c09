namespace Corvane;

public static partial class Utils
{
    /// <summary>Returns how long it takes to move along a line of points, in seconds.</summary>
    /// <param name="speed">The speed in units per second, in the same units as the points.</param>
    public static float GetMoveDuration(IReadOnlyList<Vector3> points, float speed)
    {
        float length = points.Zip(points.Skip(1), Vector3.Distance).Sum();
        return length / speed;
    }
}
