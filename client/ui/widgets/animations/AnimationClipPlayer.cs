namespace Corvane.Gui;

/// <summary>Plays an animation clip on an object, always from the beginning. Works even while the game is paused.</summary>
public sealed class AnimationClipPlayer(SceneObject target, Clip? clip = null) : IGuiAnimation, IDisposable
{
    /// <summary>The time after which every clip counts as finished, in seconds. Code that waits for the clip then stops it, even if it is longer.</summary>
    const float PlayTime = 1;

    readonly ClipPlayer _player = target.GetOrAdd<ClipPlayer>();

    /// <summary>The last run of the clip, even after its end. <see cref="Stop"/> pauses it. Null if the clip hasn't been played yet.</summary>
    PlayingClip? _playable;

    /// <summary>The time at which the last run began, in real time.</summary>
    double _startedAt;

    /// <summary>The clip to play. Setting it stops the previous clip.</summary>
    public Clip? animationClip
    {
        get;
        set
        {
            field = value;
            RemoveLastRun();
        }
    } = clip;

    /// <summary>The full length of the clip, in seconds.</summary>
    public float duration => animationClip?.Seconds ?? 0;

    /// <summary>Whether there is nothing to wait for: the clip counts as finished, was stopped, or hasn't been played yet.</summary>
    public bool HasPlayed => _playable is not { Paused: false } || App.Clock.Now >= _startedAt + PlayTime;

    public void Play()
    {
        RemoveLastRun();
        if (animationClip == null)
            return;
        _startedAt = App.Clock.Now;
        _player.InRealTime = true;
        var started = _playable = _player.Add(animationClip, loops: false);
        started.Ended = () => RemoveLater(started).Forget();
    }

    /// <summary>Skips to the end of the clip, or to <see cref="PlayTime"/> if the clip is longer, and stops there.</summary>
    public void Stop()
    {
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
    void RemoveLastRun()
    {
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
