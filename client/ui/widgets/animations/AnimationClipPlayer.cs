namespace Corvane.Gui;

/// <summary>Plays an animation clip on an object, always from the beginning. Works even while the game is paused.</summary>
public sealed class AnimationClipPlayer(SceneObject target, Clip? clip = null) : IGuiAnimation, IDisposable
{
    /// <summary>The time for which <see cref="PlayCoroutine"/> plays every clip, in seconds. Longer clips are cut off.</summary>
    const float ClipTime = 1;

    readonly ClipPlayer _player = target.GetOrAdd<ClipPlayer>();
    PlayingClip? _playable;
    double _playedAt;

    /// <summary>A counter that is incremented whenever the clip is played or replaced.</summary>
    int _version;

    /// <summary>The clip to play. Setting it stops the previous clip.</summary>
    public Clip? animationClip
    {
        get;
        set
        {
            _version++;
            field = value;
            _playedAt = 0;
            Release(_playable);
        }
    } = clip;

    public float duration => animationClip?.Seconds ?? 0;

    /// <summary>Whether <see cref="ClipTime"/> has passed since the clip was started. Also true if no clip is playing.</summary>
    public bool HasPlayed => App.Clock.Now >= _playedAt;

    public void Play()
    {
        _version++;
        Release(_playable);
        if (animationClip == null)
            return;
        _playedAt = App.Clock.Now + ClipTime;
        _player.InRealTime = true;
        var playable = _playable = _player.Add(animationClip, loops: false);
        playable.Ended = () => ReleaseLater(playable).Forget();
    }

    /// <summary>Skips to the end of the clip, or to <see cref="ClipTime"/> if the clip is longer, and stops there.</summary>
    public void Stop()
    {
        _playedAt = 0;
        if (_playable is not { } playable)
            return;
        playable.Time = MathF.Min(ClipTime, playable.Clip.Seconds);
        playable.Paused = true;
        ReleaseLater(playable).Forget();
    }

    /// <summary>Plays the clip and waits for <see cref="ClipTime"/>, regardless of the clip's length. Ends earlier if it is played again or replaced.</summary>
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

    /// <summary>Removes the clip at the end of the frame, after its last pose has been applied.</summary>
    async Task ReleaseLater(PlayingClip playable)
    {
        await Wait.EndOfFrame;
        Release(playable);
    }

    void Release(PlayingClip? playable)
    {
        if (playable == null)
            return;
        _player.Remove(playable);
        if (_playable == playable)
            _playable = null;
    }
}
