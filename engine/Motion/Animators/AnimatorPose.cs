namespace Engine;

/// <summary>Shows an animator's clips on its object. Does nothing in frames in which the pose stays the same or the object isn't visible.</summary>
sealed class AnimatorPose(Animator animator)
{
    /// <summary>Whether the pose has changed, even if the clip doesn't move.</summary>
    bool _hasChanged = true;

    /// <summary>Whether the pose must be shown even if the object isn't visible.</summary>
    bool _isNew;

    /// <summary>Created when it is first needed, because the animator may be added to its object after its constructor has run.</summary>
    AnimationTarget Target => field ??= new(animator.Object);

    /// <summary>Must be called when the animator starts to run. Its object may not be visible yet, but must never appear in a wrong pose.</summary>
    public void Begin() => _isNew = true;

    /// <summary>Must be called when the state or the position in its clip has changed.</summary>
    public void Change() => _hasChanged = true;

    /// <summary>Shows the current moment of a state if necessary. Called in each frame.</summary>
    public void Update(PlayingState playing)
    {
        bool isOutdated = _hasChanged || playing.IsMoving;
        if (_isNew || isOutdated && Target.IsSeen)
            Show(playing);
    }

    /// <summary>Shows the last pose of a state, even if the object isn't visible, because the next state may not move the same parts.</summary>
    /// <param name="playing">The state that ends.</param>
    /// <param name="blends">Whether the next state blends in from this pose.</param>
    public void Leave(PlayingState playing, bool blends)
    {
        Guard.Run(() => Show(playing), animator);
        if (blends)
            Target.Pose?.Keep();
    }

    void Show(PlayingState playing)
    {
        // Reset before the clip is called. Otherwise, a clip that throws an exception would be called again in every frame, even after its end.
        _hasChanged = _isNew = false;
        if (playing.State.Clip is not { } clip)
            return;
        var pose = Target.Pose;
        pose?.Clear();
        clip.Show(animator.Object, playing.Progress, pose, 1);
        pose?.BlendFromKept(playing.ShareOfPrevious);
        pose?.Apply();
    }
}
