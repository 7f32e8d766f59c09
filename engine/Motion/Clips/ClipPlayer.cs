namespace Engine;

/// <summary>Plays clips on its object's model. Simultaneous clips are mixed by their weights. Unlike an <see cref="Animator"/>, it has no states.</summary>
public sealed class ClipPlayer : Component, IAnimation
{
    readonly ItemList<PlayingClip> _playing = new();
    AnimationTarget? _target;
    bool _isListed;

    /// <summary>Whether the model still has an old pose, because it wasn't visible in the last frame.</summary>
    bool _isBehind;

    public LiveList<PlayingClip> Playing => new(_playing);

    /// <param name="time">The point in the clip at which it starts, in seconds.</param>
    public PlayingClip Add(Clip clip, float weight = 1, bool loops = true, float time = 0, float speed = 1)
    {
        var playing = new PlayingClip(clip, weight, loops) { Time = time, Speed = speed };
        _playing.Add(playing);
        return playing;
    }

    /// <summary>Stops a clip. If no other clip is playing, the model keeps its current pose.</summary>
    public void Remove(PlayingClip playing)
    {
        int index = _playing.IndexOf(playing);
        if (index < 0)
            return;
        if (_isBehind && ((IAnimation)this).CanRun)
            ShowPose();
        _playing.RemoveAt(index);
    }

    /// <summary>Pauses or continues all current clips. Clips that are added later aren't affected.</summary>
    public void SetPaused(bool paused)
    {
        foreach (var playing in Playing)
            playing.Paused = paused;
    }

    public void Clear()
    {
        while (_playing.Count > 0)
            _playing.RemoveAt(_playing.Count - 1);
    }

    /// <summary>Called before each pose is computed, for example to set the weights of the clips.</summary>
    public Action? BeforePose { get; set; }

    /// <inheritdoc cref="Animator.InRealTime"/>
    public bool InRealTime { get; set; }

    internal override void Enter()
    {
        if (_isListed)
            return;
        _isListed = true;
        AppHost.Current.Animations.Add(this);
    }

    bool IAnimation.CanRun => Enabled && !IsDestroyed && HasObject && Object.Scene != null;

    void IAnimation.Stop() => _isListed = false;

    void IAnimation.Step()
    {
        float seconds = InRealTime ? App.Clock.SteadyDelta : App.Clock.Delta;
        // By index, because a handler for the end of a clip may add or remove clips. A foreach loop would then throw.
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
