namespace Corvane.Gui;

/// <summary>Plays animation clips on its own object, one at a time, even while the game is paused. All screens derive from this class.</summary>
public abstract class UIAnimationPlayer : UIComponent
{
    readonly InterruptibleProcess _animationProcess = new();
    AnimationClipPlayer? _player;

    /// <summary>Plays a clip and stops the previous one.</summary>
    /// <returns>A token that tells whether the clip was interrupted: by another one or by <see cref="StopAnimations"/>.</returns>
    public InterruptibleProcess.Token PlayAnimation(Clip clip)
    {
        _player ??= new(Object);
        _player.animationClip = clip;
        _player.Play();
        return _animationProcess.New();
    }

    /// <summary>Plays a clip for one second, regardless of its length. Longer clips are cut off, shorter ones stay at their end.</summary>
    /// <returns>False if the clip was interrupted or the object was hidden, otherwise true.</returns>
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

    /// <summary>Skips to the end of the clip, or to one second if it is longer. A running <see cref="PlayAnimationAsync"/> then returns false.</summary>
    public void StopAnimations()
    {
        _animationProcess.Interrupt();
        _player?.Stop();
    }
}
