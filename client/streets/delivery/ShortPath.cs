namespace Corvane.Streets;

/// <summary>A way for which there is not enough time: its beginning and its end are driven, what lies between is left out.</summary>
public sealed class ShortPath
{
    /// <param name="path">The whole way.</param>
    /// <param name="speed">Units a second.</param>
    /// <param name="maxDuration">Seconds for all of it.</param>
    public ShortPath(IReadOnlyList<Vector3> path, float speed, float maxDuration)
    {
        (StartPath, StartDuration) = CutPath(path, speed, maxDuration / 2);
        var (end, duration) = CutPath([.. path.Reverse()], speed, maxDuration / 2);
        (EndPath, EndDuration) = ([.. end.Reverse()], duration);
        Delay = maxDuration - StartDuration - EndDuration;
    }

    public Vector3[] StartPath { get; }

    public Vector3[] EndPath { get; }

    public float StartDuration { get; }

    public float EndDuration { get; }

    /// <summary>Seconds during which nobody sees the scooter.</summary>
    public float Delay { get; }

    /// <summary>The points that are reached in time. The last one never is: there the other end begins.</summary>
    static (Vector3[] path, float duration) CutPath(IReadOnlyList<Vector3> path, float speed, float maxDuration)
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
}
