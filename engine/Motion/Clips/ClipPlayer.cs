namespace Engine;

/// <summary>Plays clips on its object's model: <c>model.Add(new ClipPlayer()).Add(clip)</c>. Unlike an <see cref="Animator"/>, it has no states.</summary>
/// <remarks>
/// If several clips play at once, their movements are mixed by weight. While the model isn't visible, the clips go on, but its pose doesn't change.
/// </remarks>
public sealed class ClipPlayer : Component, IAnimation
{
    readonly ItemList<PlayingClip> _playing = new();

    /// <summary>Created in the first step, because the constructor doesn't know the object yet.</summary>
    AnimationTarget? _target;

    /// <summary>Whether the engine runs this component in each frame. That is also the case while the object is inactive.</summary>
    bool _isListed;

    /// <summary>Whether the clips have gone on without moving the model, because it wasn't visible. The model catches up when it is visible again.</summary>
    bool _isBehind;

    /// <summary>The clips that were added and not removed. Those that have ended stay in the list, too.</summary>
    public LiveList<PlayingClip> Playing => new(_playing);

    /// <summary>Called before each pose is computed, for example to set the weights of the clips.</summary>
    public Action? BeforePose { get; set; }

    /// <inheritdoc cref="Animator.InRealTime"/>
    public bool InRealTime { get; set; }

    bool IAnimation.CanRun => CanRun;

    bool CanRun => Enabled && !IsDestroyed && HasObject && Object.Scene != null;

    /// <summary>Starts a clip, in addition to those that are already playing.</summary>
    /// <param name="loops">Whether the clip starts again at its end. Otherwise, the model stays in the clip's last pose.</param>
    /// <param name="time">The point in the clip at which it starts, in seconds.</param>
    public PlayingClip Add(Clip clip, float weight = 1, bool loops = true, float time = 0, float speed = 1)
    {
        var playing = new PlayingClip(clip, weight, loops) { Time = time, Speed = speed };
        _playing.Add(playing);
        return playing;
    }

    /// <summary>Stops clips. If no others are playing, the model keeps its current pose.</summary>
    public void Remove(params ReadOnlySpan<PlayingClip> clips)
    {
        foreach (var clip in clips)
        {
            int index = _playing.IndexOf(clip);
            if (index < 0)
                continue;
            // A hidden model must catch up now, because its pose can't be computed any more without the clip.
            if (_isBehind && CanRun)
                ShowPose();
            _playing.RemoveAt(index);
        }
    }

    /// <summary>Stops all clips. Unlike with <see cref="Remove"/>, a hidden model doesn't catch up first, but keeps its old pose.</summary>
    public void Clear()
    {
        while (_playing.Count > 0)
            _playing.RemoveAt(_playing.Count - 1);
    }

    /// <summary>Pauses or continues all current clips. Clips that are added later aren't affected.</summary>
    public void SetPaused(bool paused)
    {
        foreach (var playing in Playing)
            playing.Paused = paused;
    }

    internal override void Enter()
    {
        if (_isListed)
            return;
        _isListed = true;
        AppHost.Current.Animations.Add(this);
    }

    void IAnimation.Stop() => _isListed = false;

    void IAnimation.Step()
    {
        float seconds = InRealTime ? App.Clock.SteadyDelta : App.Clock.Delta;
        // Not a foreach loop: that would throw if a handler for the end of a clip adds or removes clips.
        for (int i = 0; i < _playing.Count; i++)
            _playing[i].Advance(seconds, Object);
        _target ??= new(Object);
        if (_playing.Count == 0)
            return;
        _isBehind = !_target.IsSeen;
        if (!_isBehind)
            ShowPose();
    }

    void ShowPose()
    {
        _isBehind = false;
        var pose = _target!.Pose;
        BeforePose?.Invoke();
        pose?.Clear();
        foreach (var playing in Playing)
            if (playing.Weight > 0)
                playing.Clip.Show(Object, playing.Moment, pose, playing.Weight);
        pose?.Apply();
    }
}
