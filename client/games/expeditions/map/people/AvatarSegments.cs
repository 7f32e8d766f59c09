namespace Corvane.Games;

/// <summary>Splits the path of an <see cref="ExpeditionAvatar"/> into the segments on which the avatar is visible.</summary>
sealed class AvatarSegments(ExpeditionSceneGrid grid, ExpeditionSceneData scene)
{
    /// <summary>Returns the points of each segment, in the world. The avatar is hidden at gates, and skips the middle of a long path.</summary>
    /// <param name="path">The cells of the path, without the one where the avatar stands.</param>
    /// <param name="start">The position of the avatar, in the world.</param>
    public List<List<Vector3>> Split(Vector2Int[] path, Vector3 start)
    {
        if (path.Length <= scene.maxPathCellsSize)
        {
            var segments = SplitAtGates(path);
            segments[0].Insert(0, start);
            return segments;
        }
        // Only the beginning and the end of the path are shown, each up to its first gate.
        // The walk begins on the cell beside the avatar, whose own cell counts as the first one that is shown.
        int shown = scene.afterTeleportCells;
        return [.. SplitAtGates(path[..(shown - 1)]).Take(1), .. SplitAtGates(path[^shown..]).Take(1)];
    }

    /// <summary>Splits a path at its bridges and other gates. If the path starts or ends at one, the avatar stays visible there.</summary>
    List<List<Vector3>> SplitAtGates(Vector2Int[] cells)
    {
        var segments = new List<List<Vector3>>();
        // Both are -1 for a path that leads only over gates. The avatar is then visible all the way.
        int firstOpen = Array.FindIndex(cells, IsOpenGround), lastOpen = Array.FindLastIndex(cells, IsOpenGround);
        bool wasVisible = false;
        for (int i = 0; i < cells.Length; i++)
        {
            bool isVisible = i <= firstOpen || i >= lastOpen || IsOpenGround(cells[i]);
            if (isVisible && !wasVisible)
                segments.Add([]);
            if (isVisible)
                segments[^1].Add(ExpeditionSceneGrid.GetCellCenter(cells[i]));
            wasVisible = isVisible;
        }
        return segments;
    }

    bool IsOpenGround(Vector2Int cell) => !grid[cell].HasFlag(ExpeditionSceneGrid.Flags.Gate);
}
