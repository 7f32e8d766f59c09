namespace Corvane.Streets;

/// <summary>A way for which there may not be enough time: then its beginning and its end are driven, and what lies between is left out.</summary>
public sealed class ShortPath
{
    /// <summary>Seconds in which the scooter rushes off where the first stretch ends, and in before the last one.</summary>
    public const float RushDuration = .5f;

    /// <summary>How far it gets in that time.</summary>
    const float RushLength = 3;

    /// <param name="path">The whole way.</param>
    /// <param name="speed">Units a second.</param>
    /// <param name="maxDuration">Seconds for all of it.</param>
    public ShortPath(IReadOnlyList<Vector3> path, float speed, float maxDuration)
    {
        float whole = Utils.GetMoveDuration(path, speed);
        if (whole <= maxDuration)
        {
            (StartPath, StartDuration) = ([.. path], whole);
            return;
        }
        Vector3[] back = [.. path.Reverse()];
        float stretch = MathF.Max(0, maxDuration / 2 - RushDuration);
        (StartPath, StartDuration) = CutPath(path, speed, stretch);
        (var end, EndDuration) = CutPath(back, speed, stretch);
        EndPath = [.. end.Reverse()];
        // It doesn't come back behind where it vanished.
        float rush = MathF.Min(RushLength, (whole - StartDuration - EndDuration) * speed / 2);
        RushOff = Rush(path, StartPath.Length - 1, rush);
        RushIn = [.. Rush(back, EndPath.Length - 1, rush).Reverse()];
        Delay = MathF.Max(0, maxDuration - StartDuration - EndDuration - 2 * RushDuration);
    }

    /// <summary>All of it, when there is time for that.</summary>
    public Vector3[] StartPath { get; }

    /// <summary>Empty when nothing is left out.</summary>
    public Vector3[] EndPath { get; } = [];

    /// <summary>Where the scooter vanishes, from the end of <see cref="StartPath"/> on.</summary>
    public Vector3[] RushOff { get; } = [];

    /// <summary>Where it comes back, up to the first point of <see cref="EndPath"/>.</summary>
    public Vector3[] RushIn { get; } = [];

    public float StartDuration { get; }

    public float EndDuration { get; }

    /// <summary>Seconds during which nobody sees the scooter.</summary>
    public float Delay { get; }

    /// <summary>The points that are reached in time. The last one never is: there the other end begins.</summary>
    static (Vector3[] Path, float Duration) CutPath(IReadOnlyList<Vector3> path, float speed, float maxDuration)
    {
        var points = new List<Vector3>();
        float way = 0, duration = 0;
        for (int i = 0; i + 1 < path.Count && way / speed <= maxDuration; i++)
        {
            duration = way / speed;
            way += Vector3.Distance(path[i], path[i + 1]);
            points.Add(path[i]);
        }
        return ([.. points], duration);
    }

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
