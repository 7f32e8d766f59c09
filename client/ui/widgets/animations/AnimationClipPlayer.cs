namespace Corvane.Gui;

/// <summary>Plays an animation clip on an object, always from the beginning. Works even while the game is paused.</summary>
public sealed class AnimationClipPlayer(SceneObject target, Clip? clip = null) : IGuiAnimation, IDisposable
{
    /// <summary>The time after which a clip counts as finished, in seconds. Code that waits for the clip then stops it, even if it is longer.</summary>
    const float PlayTime = 1;

    readonly ClipPlayer _player = target.GetOrAdd<ClipPlayer>();

    /// <summary>The clip that was played last, even if it has ended or was stopped. Null if <see cref="animationClip"/> was set after that.</summary>
    PlayingClip? _playable;

    /// <summary>When the playing clip counts as finished, on <see cref="Clock.Now"/>. 0 before the first clip, and if the last one was stopped.</summary>
    double _endsAt;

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

    /// <summary>The full length of the clip in seconds. <see cref="HasPlayed"/> doesn't depend on it.</summary>
    public float duration => animationClip?.Seconds ?? 0;

    /// <summary>Whether nothing is left to wait for: the last clip began more than <see cref="PlayTime"/> ago or was stopped, or there was none.</summary>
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

    /// <summary>Plays the clip until it counts as finished, is played again or is replaced. Disposing the routine stops the clip.</summary>
    /// <param name="owner">Ignored, because a clip doesn't depend on its timeline.</param>
    public IEnumerator<Wait> PlayCoroutine(GUIAnimation? owner = null)
    {
        Play();
        // Becomes outdated when the clip is played again or replaced.
        var started = _playable;
        try
        {
            while (_playable == started && !HasPlayed)
                yield return Wait.NextFrame;
        }
        finally
        {
            if (_playable == started)
                Stop();
        }
    }

    public void Dispose() => animationClip = null;

    /// <summary>Ends the clip immediately. The object keeps its current pose.</summary>
    void Reset()
    {
        _endsAt = 0;
        if (Utils.Take(ref _playable) is { } started)
            _player.Remove(started);
    }

    /// <summary>Lets a clip show its last pose in this frame, and then removes it. Otherwise, it would show this pose in every further frame, too.</summary>
    async Task RemoveLater(PlayingClip started)
    {
        await Wait.EndOfFrame;
        _player.Remove(started);
    }
}
