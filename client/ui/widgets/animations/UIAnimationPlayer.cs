namespace Corvane.Gui;

/// <summary>Plays clips on its own object, one at a time, also while the game's clock stands still. Base of all screens.</summary>
public abstract class UIAnimationPlayer : UIComponent
{
    /// <summary>After so many seconds a clip counts as played, whatever its own length.</summary>
    const float ClipTime = 1;

    readonly InterruptibleProcess _animationProcess = new();
    ClipPlayer? _player;
    PlayingClip? _playable;
    double _startedAt;

    /// <summary>Replaces the clip that plays.</summary>
    /// <returns>Tells when another one has taken over.</returns>
    public InterruptibleProcess.Token PlayAnimation(Clip clip)
    {
        _player ??= Object.GetOrAdd<ClipPlayer>();
        _player.InRealTime = true;
        _player.Clear();
        var token = _animationProcess.New();
        _playable = _player.Add(clip, loops: false);
        _playable.Ended = () => Release(token).Forget();
        _startedAt = App.Clock.Now;
        return token;
    }

    /// <summary>False when another clip has taken over, or the object was switched off.</summary>
    public async Task<bool> PlayAnimationAsync(Clip clip)
    {
        var token = PlayAnimation(clip);
        while (App.Clock.Now - _startedAt < ClipTime)
        {
            await Wait.NextFrame;
            if (token.interrupted || !IsRunning)
                return false;
        }
        StopAnimations();
        return true;
    }

    /// <summary>Jumps to where the clip counts as played.</summary>
    public void StopAnimations()
    {
        if (_playable is not { } playable)
            return;
        playable.Time = MathF.Min(ClipTime, playable.Clip.Seconds);
        playable.Paused = true;
        Release(_animationProcess.New()).Forget();
    }

    /// <summary>The last pose is still to be shown in this frame. After that, a clip which stands still would cost time in every one.</summary>
    async Task Release(InterruptibleProcess.Token token)
    {
        _playable = null;
        await Wait.EndOfFrame;
        if (!token.interrupted)
            _player!.Clear();
    }
}
