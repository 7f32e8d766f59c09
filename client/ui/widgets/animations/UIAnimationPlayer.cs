namespace Corvane.Gui;

/// <summary>Plays clips on its own object, one at a time, also while the game's clock stands still. Base of all screens.</summary>
public abstract class UIAnimationPlayer : UIComponent
{
    readonly InterruptibleProcess _animationProcess = new();
    AnimationClipPlayer? _player;

    /// <summary>Replaces the clip that plays.</summary>
    /// <returns>Tells when another one has taken over.</returns>
    public InterruptibleProcess.Token PlayAnimation(Clip clip)
    {
        _player ??= new(Object);
        _player.animationClip = clip;
        _player.Play();
        return _animationProcess.New();
    }

    /// <summary>Ends after a second, whatever the length of the clip. False when another one has taken over, or the object was switched off.</summary>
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

    /// <summary>Jumps to where the clip counts as played.</summary>
    public void StopAnimations()
    {
        _animationProcess.New();
        _player?.Stop();
    }
}
