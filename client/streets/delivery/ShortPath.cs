namespace Corvane.Streets;

/// <summary>A path for which the scooter has a limited time. If the time is too short, the scooter disappears, and appears again near the end.</summary>
/// <remarks>
/// These are the parts of the path, and their durations in seconds:
/// <code>
/// StartPath      DisappearPath  (invisible)  AppearPath    EndPath
/// StartDuration  RushDuration   Delay        RushDuration  EndDuration
/// </code>
/// If there is enough time, <see cref="StartPath"/> is the whole path, and the others are empty.
/// </remarks>
public sealed class ShortPath
{
    /// <summary>How long the scooter takes to disappear, and again to appear, in seconds.</summary>
    public const float RushDuration = .5f;

    /// <summary>The maximum length of <see cref="DisappearPath"/> and <see cref="AppearPath"/> in world units, rounded up to a point of the path.</summary>
    const float RushLength = 3;

    /// <param name="speed">The usual speed of the scooter, in world units per second. It doesn't apply while the scooter disappears or appears.</param>
    public ShortPath(IReadOnlyList<Vector3> path, float speed, float maxDuration)
    {
        float[] times = GetTimes(path, speed);
        float wholeDuration = times[^1];
        if (wholeDuration <= maxDuration)
        {
            StartPath = [.. path];
            StartDuration = wholeDuration;
            return;
        }
        // Start and end get the same time. Both are cut at a point of the path, and the remaining time becomes the delay.
        float visibleDuration = MathF.Max(0, maxDuration / 2 - RushDuration);
        int startEnd = Array.FindLastIndex(times, time => time <= visibleDuration);
        int endStart = Array.FindIndex(times, time => time >= wholeDuration - visibleDuration);
        StartPath = CutPath(path, 0, startEnd);
        EndPath = CutPath(path, endStart, path.Count - 1);
        StartDuration = times[startEnd];
        EndDuration = wholeDuration - times[endStart];
        Delay = MathF.Max(0, maxDuration - StartDuration - EndDuration - 2 * RushDuration);

        // Both parts must fit between start and end.
        float rushTime = MathF.Min(RushLength / speed, (times[endStart] - times[startEnd]) / 2);
        DisappearPath = CutPath(path, startEnd, Array.FindIndex(times, time => time >= times[startEnd] + rushTime));
        AppearPath = CutPath(path, Array.FindLastIndex(times, time => time <= times[endStart] - rushTime), endStart);
    }

    public Vector3[] StartPath { get; }
    public float StartDuration { get; }
    public Vector3[] DisappearPath { get; } = [];
    public float Delay { get; }
    public Vector3[] AppearPath { get; } = [];
    public Vector3[] EndPath { get; } = [];
    public float EndDuration { get; }

    /// <summary>Returns when the scooter would reach each point of the path at its usual speed, in seconds.</summary>
    static float[] GetTimes(IReadOnlyList<Vector3> path, float speed)
    {
        var times = new float[path.Count];
        // The sum is as exact as in Utils.GetMoveDuration, whose result is often the maximum. Otherwise, a path that just fits could be cut.
        double distance = 0;
        for (int i = 1; i < times.Length; i++)
        {
            distance += Vector3.Distance(path[i - 1], path[i]);
            times[i] = (float)distance / speed;
        }
        return times;
    }

    /// <summary>Returns the points of the path from one index to another, including both.</summary>
    static Vector3[] CutPath(IReadOnlyList<Vector3> path, int first, int last) => [.. path.Skip(first).Take(last - first + 1)];
}
