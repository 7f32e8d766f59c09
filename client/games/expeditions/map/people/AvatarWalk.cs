using Corvane.Streets;

namespace Corvane.Games;

/// <summary>Animates a walk of an <see cref="ExpeditionAvatar"/>. The avatar is hidden at gates, such as bridges, and skips the middle of long paths.</summary>
/// <param name="uninterruptible">Locked while the avatar follows a path on which it is sometimes hidden, because it can't stop there.</param>
sealed class AvatarWalk(CharacterBehaviour character, ExpeditionSceneGrid grid, ExpeditionSceneData scene, NestedLock uninterruptible)
{
    /// <summary>Factors for the character's usual speed. They give the speed of the walk, in world units per second, and that of its animation.</summary>
    const float WalkSpeed = 5.7f, AnimationSpeed = 7.4f;

    /// <summary>Moves the avatar along a path until it arrives, or until the caller interrupts the token and stops the character.</summary>
    /// <param name="path">The cells of the path, without the one where the avatar stands. Must not be empty.</param>
    /// <returns>The last cell that the avatar has reached.</returns>
    public async Task<Vector2Int> Follow(Vector2Int[] path, InterruptibleProcess.Token token)
    {
        var segments = GetVisibleSegments(path);
        using var busy = segments.Count > 1 ? uninterruptible.Lock() : null;
        var reached = character.Object.WorldPosition;
        for (int i = 0; i < segments.Count && !token.interrupted; i++)
            reached = await FollowSegment(segments[i], fadesIn: i > 0, fadesOut: i < segments.Count - 1);
        return ExpeditionSceneGrid.GetWorldToCellPosition(reached);
    }

    /// <summary>Moves the avatar along one segment of the path. Returns the last point that it has reached.</summary>
    async Task<Vector3> FollowSegment(List<Vector3> segment, bool fadesIn, bool fadesOut)
    {
        int reachedPoint = 0;
        float duration = Utils.GetMoveDuration(segment, character.Speed * WalkSpeed);
        var options = new MovableEntityBehaviour.MovePathOptions { pathType = PathKind.CatmullRom, OnWaypointCallback = index => reachedPoint = index };
        if (fadesIn)
            options.joinTweens.Add(character.PlayFadeAnim(fadeOut: false));
        if (fadesOut)
            options.joinTweens.Add(character.PlayFadeAnim(fadeOut: true, MathF.Max(duration - MovableEntityBehaviour.FADE_DURATION, 0)));
        var moving = character.MovePath(segment, duration, options);
        // Replaces the animation that MovePath has started at the usual speed.
        character.PlayAnim(CharacterAnimType.Walk, character.Speed * AnimationSpeed);
        await moving;
        return segment[reachedPoint];
    }

    /// <summary>Returns the parts of a path on which the avatar is visible, as points in the world. The avatar jumps from each part to the next.</summary>
    List<List<Vector3>> GetVisibleSegments(Vector2Int[] path)
    {
        if (path.Length > scene.maxPathCellsSize)
        {
            // The cell where the avatar stands counts as the first of afterTeleportCells, but isn't added here, so the avatar jumps to the next one.
            var beginning = path[..(scene.afterTeleportCells - 1)];
            var end = path[^scene.afterTeleportCells..];
            // The avatar walks each part only up to its first gate. The settings must keep the parts from being empty or overlapping.
            return [SplitAtGates(beginning)[0], SplitAtGates(end)[0]];
        }
        var segments = SplitAtGates(path);
        // The path must start where the avatar is. That may be between two cells, if its last walk was interrupted.
        segments[0].Insert(0, character.Object.WorldPosition);
        return segments;
    }

    /// <summary>Splits a path at its gates, and leaves them out. Gates at its beginning or end stay, because the avatar must be visible there.</summary>
    List<List<Vector3>> SplitAtGates(Vector2Int[] path)
    {
        int firstFree = Array.FindIndex(path, cell => !IsGate(cell));
        int lastFree = Array.FindLastIndex(path, cell => !IsGate(cell));
        List<List<Vector3>> segments = [[]];
        for (int i = 0; i < path.Length; i++)
        {
            bool isBetweenFreeCells = firstFree < i && i < lastFree;
            bool isHidden = isBetweenFreeCells && IsGate(path[i]);
            if (!isHidden)
                segments[^1].Add(ExpeditionSceneGrid.GetCellCenter(path[i]));
            else if (segments[^1].Count > 0) // A gate of several cells leaves only one gap.
                segments.Add([]);
        }
        return segments;
    }

    bool IsGate(Vector2Int cell) => grid[cell].HasFlag(ExpeditionSceneGrid.Flags.Gate);
}
