namespace Corvane.Gui;

/// <summary>Plays one clip on an object, from its beginning each time, also while the game's clock stands still.</summary>
public sealed class AnimationClipPlayer(SceneObject target, Clip? clip = null) : IGuiAnimation, IDisposable
{
    /// <summary>After so many seconds a clip counts as played, whatever its own length.</summary>
    const float ClipTime = 1;

    readonly ClipPlayer _player = target.GetOrAdd<ClipPlayer>();
    Clip? _clip = clip;
    PlayingClip? _playable;
    double _playedAt;

    /// <summary>Counts the plays and the changes of the clip.</summary>
    int _version;

    /// <summary>A new clip ends the old one.</summary>
    public Clip? animationClip
    {
        get => _clip;
        set
        {
            _version++;
            _clip = value;
            _playedAt = 0;
            Release(_playable);
        }
    }

    public float duration => _clip?.Seconds ?? 0;

    /// <summary>Its second is over, or it doesn't play at all.</summary>
    public bool HasPlayed => App.Clock.Now >= _playedAt;

    public void Play()
    {
        _version++;
        Release(_playable);
        if (_clip == null)
            return;
        _playedAt = App.Clock.Now + ClipTime;
        _player.InRealTime = true;
        var playable = _playable = _player.Add(_clip, loops: false);
        playable.Ended = () => ReleaseLater(playable).Forget();
    }

    /// <summary>Jumps to where the clip counts as played.</summary>
    public void Stop()
    {
        _playedAt = 0;
        if (_playable is not { } playable)
            return;
        playable.Time = MathF.Min(ClipTime, playable.Clip.Seconds);
        playable.Paused = true;
        ReleaseLater(playable).Forget();
    }

    /// <summary>Ends early when it is played again or gets another clip.</summary>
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

    /// <summary>This frame still shows the last pose. After it, a clip that stands still would only cost time.</summary>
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
