namespace Corvane.Games;

/// <summary>Splits the path of an <see cref="ExpeditionAvatar"/> into the segments on which the avatar is visible.</summary>
sealed class AvatarSegments(ExpeditionSceneGrid grid, ExpeditionSceneData scene)
{
    /// <summary>Returns the points of each segment, in the world. The avatar is hidden at gates, and skips the middle of a long path.</summary>
    /// <param name="path">The cells of the path, without the one where the avatar stands.</param>
    /// <param name="start">The position of the avatar, in the world.</param>
    public List<Vector3[]> Split(Vector2Int[] path, Vector3 start)
    {
        if (path.Length <= scene.maxPathCellsSize)
            return SplitAtGates(path, [start]);
        // Only the beginning and the end of the path are shown, each up to its first gate.
        // The beginning has one cell less, because the avatar's own cell counts, too.
        int shown = scene.afterTeleportCells;
        return [.. SplitAtGates(path[..(shown - 1)], []).Take(1), .. SplitAtGates(path[^shown..], []).Take(1)];
    }

    /// <summary>Splits a path at its bridges and other crossings. If the path starts or ends at one, the avatar stays visible there.</summary>
    /// <param name="current">The points with which the first segment begins.</param>
    List<Vector3[]> SplitAtGates(Vector2Int[] cells, List<Vector3> current)
    {
        var segments = new List<Vector3[]>();
        int firstOpen = Array.FindIndex(cells, IsOpenGround), lastOpen = Array.FindLastIndex(cells, IsOpenGround);
        for (int i = 0; i < cells.Length; i++)
        {
            bool isVisible = i <= firstOpen || i >= lastOpen || IsOpenGround(cells[i]);
            if (isVisible)
                current.Add(ExpeditionSceneGrid.GetCellCenter(cells[i]));
            else
                EndSegment();
        }
        EndSegment();
        return segments;

        void EndSegment()
        {
            if (current.Count > 0)
                segments.Add([.. current]);
            current.Clear();
        }
    }

    bool IsOpenGround(Vector2Int cell) => !grid[cell].HasFlag(ExpeditionSceneGrid.Flags.Gate);
}
