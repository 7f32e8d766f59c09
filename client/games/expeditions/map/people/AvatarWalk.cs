using Corvane.Streets;

namespace Corvane.Games;

/// <summary>Animates a walk of an <see cref="ExpeditionAvatar"/>. The avatar is hidden at gates, such as bridges, and skips the middle of long paths.</summary>
/// <param name="uninterruptible">Locked while the avatar follows a path on which it is sometimes hidden, because it can't stop there.</param>
sealed class AvatarWalk(CharacterBehaviour character, ExpeditionSceneGrid grid, ExpeditionSceneData scene, NestedLock uninterruptible)
{
    /// <summary>The speeds of the avatar and of its walking animation, as multiples of <see cref="MovableEntityBehaviour.Speed"/>.</summary>
    const float WalkSpeed = 5.7f, AnimationSpeed = 7.4f;

    /// <summary>Moves the avatar along a path until it arrives or the token is interrupted.</summary>
    /// <param name="path">The cells of the path, without the one where the avatar stands.</param>
    /// <returns>The last cell that the avatar has reached.</returns>
    public async Task<Vector2Int> Follow(Vector2Int[] path, InterruptibleProcess.Token token)
    {
        var segments = Split(path);
        using var busy = segments.Count > 1 ? uninterruptible.Lock() : null;
        for (int i = 0; ; i++)
        {
            bool isLast = i == segments.Count - 1;
            var reached = await FollowSegment(segments[i], fadesIn: i > 0, fadesOut: !isLast);
            if (isLast || token.interrupted)
                return ExpeditionSceneGrid.GetWorldToCellPosition(reached);
        }
    }

    /// <summary>Moves the avatar along one segment of the path. Returns the last point that it has reached.</summary>
    async Task<Vector3> FollowSegment(List<Vector3> segment, bool fadesIn, bool fadesOut)
    {
        int reached = 0;
        float duration = Utils.GetMoveDuration(segment, character.Speed * WalkSpeed);
        var options = new MovableEntityBehaviour.MovePathOptions { pathType = PathKind.CatmullRom, OnWaypointCallback = index => reached = index };
        if (fadesIn)
            options.joinTweens.Add(character.PlayFadeAnim(fadeOut: false));
        if (fadesOut)
            options.joinTweens.Add(character.PlayFadeAnim(fadeOut: true, MathF.Max(duration - MovableEntityBehaviour.FADE_DURATION, 0)));
        var moving = character.MovePath(segment, duration, options);
        character.PlayAnim(CharacterAnimType.Walk, character.Speed * AnimationSpeed);
        await moving;
        return segment[reached];
    }

    /// <summary>Splits a path into the segments on which the avatar is visible. Returns the points of each segment, in the world.</summary>
    List<List<Vector3>> Split(Vector2Int[] path)
    {
        if (path.Length <= scene.maxPathCellsSize)
        {
            var segments = SplitAtGates(path);
            segments[0].Insert(0, character.Object.WorldPosition);
            return segments;
        }
        // Only the beginning and the end of the path are shown, each up to its first gate. If that isn't the goal, the avatar jumps there.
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
