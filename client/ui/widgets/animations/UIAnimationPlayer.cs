namespace Corvane.Gui;

/// <summary>Plays animation clips on its own object, one at a time, even while the game is paused. All screens derive from this class.</summary>
public abstract class UIAnimationPlayer : UIComponent
{
    readonly InterruptibleProcess _animationProcess = new();
    AnimationClipPlayer? _player;

    /// <summary>Plays a clip and stops the previous one.</summary>
    /// <returns>A token that tells whether another clip has been started since.</returns>
    public InterruptibleProcess.Token PlayAnimation(Clip clip)
    {
        _player ??= new(Object);
        _player.animationClip = clip;
        _player.Play();
        return _animationProcess.New();
    }

    /// <summary>Plays a clip and completes after one second, regardless of the clip's length. Longer clips are cut off.</summary>
    public async Task<bool> PlayAnimationAsync(Clip clip)
    {
        var token = PlayAnimation(clip);
        while (!_player!.HasPlayed)
        {
            await Wait.NextFrame;
            if (token.interrupted || !IsRunning)
                return false;
        }
        _player.Stop();
        return true;
    }

    /// <summary>Skips to the end of the clip and stops there. Long clips stop after their first second, as in <see cref="PlayAnimationAsync"/>.</summary>
    public void StopAnimations()
    {
        _animationProcess.Interrupt();
        _player?.Stop();
    }
}
