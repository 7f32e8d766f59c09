namespace Corvane.Gui;

/// <summary>Plays an animation clip on an object, always from the beginning. Works even while the game is paused.</summary>
public sealed class AnimationClipPlayer(SceneObject target, Clip? clip = null) : IGuiAnimation, IDisposable
{
    /// <summary>The time after which a clip counts as finished, regardless of its length, in seconds. Longer clips are cut off.</summary>
    const float PlayTime = 1;

    readonly ClipPlayer _player = target.GetOrAdd<ClipPlayer>();

    /// <summary>What <see cref="Play"/> has started last, even if it has ended. Null if the clip has been replaced since.</summary>
    PlayingClip? _playable;

    /// <summary>When <see cref="PlayTime"/> has passed, on <c>App.Clock.Now</c>. 0 if the clip was stopped earlier.</summary>
    double _endsAt;

    /// <summary>A counter that is incremented whenever the clip is played or replaced.</summary>
    int _version;

    /// <summary>The clip to play. Setting it stops the previous clip.</summary>
    public Clip? animationClip
    {
        get;
        set
        {
            field = value;
            Reset();
        }
    } = clip;

    public float duration => animationClip?.Seconds ?? 0;

    /// <summary>Whether the clip counts as finished: <see cref="PlayTime"/> has passed since it was started, or it was stopped.</summary>
    public bool HasPlayed => App.Clock.Now >= _endsAt;

    public void Play()
    {
        Reset();
        if (animationClip == null)
            return;
        _endsAt = App.Clock.Now + PlayTime;
        _player.InRealTime = true;
        var started = _playable = _player.Add(animationClip, loops: false);
        started.Ended = () => RemoveLater(started).Forget();
    }

    /// <summary>Skips to the end of the clip, or to <see cref="PlayTime"/> if the clip is longer, and stops there.</summary>
    public void Stop()
    {
        _endsAt = 0;
        if (_playable is not { } started)
            return;
        started.Time = MathF.Min(PlayTime, started.Clip.Seconds);
        started.Paused = true;
        RemoveLater(started).Forget();
    }

    /// <summary>Plays the clip and ends after <see cref="PlayTime"/>, or as soon as the clip is played again or replaced.</summary>
    /// <param name="owner">Ignored, because a clip doesn't depend on its timeline.</param>
    public IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner = null)
    {
        Play();
        int version = _version;
        try
        {
            while (version == _version && !HasPlayed)
                yield return Wait.NextFrame;
        }
        finally
        {
            if (version == _version)
                Stop();
        }
    }

    public void Dispose() => animationClip = null;

    /// <summary>Ends the clip immediately. The object keeps its current pose.</summary>
    void Reset()
    {
        _version++;
        _endsAt = 0;
        if (Utils.Take(ref _playable) is { } started)
            _player.Remove(started);
    }

    /// <summary>Removes a clip at the end of the frame, after its last pose has been applied.</summary>
    async Task RemoveLater(PlayingClip started)
    {
        await Wait.EndOfFrame;
        _player.Remove(started);
    }
}
