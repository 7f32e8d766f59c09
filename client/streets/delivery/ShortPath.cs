namespace Corvane.Streets;

/// <summary>A path of the scooter. If there isn't enough time, the middle is left out: the scooter disappears there and appears again near the end.</summary>
public sealed class ShortPath
{
    /// <summary>How long the scooter takes to disappear, and to appear again, in seconds.</summary>
    public const float RushDuration = .5f;

    /// <summary>The distance that the scooter covers while it disappears, and again while it appears, in world units. It ends at a point of the path.</summary>
    /// <remarks>Together with <see cref="RushDuration"/>, it determines the speed there, whatever the usual speed is.</remarks>
    const float RushLength = 3;

    /// <summary>Leaves out the middle of a path if the whole path takes longer than a maximum duration, in seconds.</summary>
    public ShortPath(IReadOnlyList<Vector3> path, float speed, float maxDuration)
    {
        float wholeDuration = Utils.GetMoveDuration(path, speed);
        if (wholeDuration <= maxDuration)
        {
            StartPath = [.. path];
            StartDuration = wholeDuration;
            return;
        }
        Vector3[] reversed = [.. path.Reverse()];
        // The time consists of the start, the disappearance, a delay, the appearance and the end. Start and end get as much as possible.
        float visibleDuration = MathF.Max(0, maxDuration / 2 - RushDuration);
        (StartPath, StartDuration) = CutPath(path, speed, visibleDuration);
        (var end, EndDuration) = CutPath(reversed, speed, visibleDuration);
        EndPath = [.. end.Reverse()];
        // Both sections must fit between StartPath and EndPath.
        float rushLength = MathF.Min(RushLength, (wholeDuration - StartDuration - EndDuration) * speed / 2);
        DisappearPath = Rush(path, StartPath.Length - 1, rushLength);
        AppearPath = [.. Rush(reversed, EndPath.Length - 1, rushLength).Reverse()];
        Delay = MathF.Max(0, maxDuration - StartDuration - EndDuration - 2 * RushDuration);
    }

    /// <summary>The part of the path before the scooter disappears, or the whole path if it doesn't disappear.</summary>
    public Vector3[] StartPath { get; }

    /// <summary>The last part of the path. Empty if <see cref="StartPath"/> is the whole path.</summary>
    public Vector3[] EndPath { get; } = [];

    /// <summary>The section after <see cref="StartPath"/>, where the scooter disappears before it skips part of the path. Empty if it skips nothing.</summary>
    public Vector3[] DisappearPath { get; } = [];

    /// <summary>The section before <see cref="EndPath"/>, on which the scooter appears again. Empty if it skips nothing.</summary>
    public Vector3[] AppearPath { get; } = [];

    public float StartDuration { get; }

    public float EndDuration { get; }

    /// <summary>How long the scooter is invisible while it skips the middle of the path, in seconds.</summary>
    public float Delay { get; }

    /// <summary>Returns the points that the scooter reaches within a maximum duration, and the time that it needs to the last of them.</summary>
    static (Vector3[] Path, float Duration) CutPath(IReadOnlyList<Vector3> path, float speed, float maxDuration)
    {
        var points = new List<Vector3>();
        float distance = 0, duration = 0;
        for (int i = 0; i + 1 < path.Count && distance / speed <= maxDuration; i++)
        {
            duration = distance / speed;
            distance += Vector3.Distance(path[i], path[i + 1]);
            points.Add(path[i]);
        }
        return ([.. points], duration);
    }

    /// <summary>Returns the points of a path from an index on, up to the first one that is at least <paramref name="length"/> away.</summary>
    static Vector3[] Rush(IReadOnlyList<Vector3> path, int from, float length)
    {
        var points = new List<Vector3> { path[from] };
        for (int i = from + 1; i < path.Count && length > 0; i++)
        {
            length -= Vector3.Distance(path[i - 1], path[i]);
            points.Add(path[i]);
        }
        return [.. points];
    }
}
