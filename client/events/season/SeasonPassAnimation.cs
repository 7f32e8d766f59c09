namespace Corvane.Gui.Events;

/// <summary>Runs long animations in the season's screen. The player can interrupt them by switching tabs or closing the screen.</summary>
public sealed class SeasonPassAnimation(SeasonPassScreen screen)
{
    CancellationTokenSource? _running;

    public bool IsRunning => _running != null;

    /// <summary>The group of everything that ignores clicks during an animation.</summary>
    public CanvasGroup Group { get; } = new();

    /// <summary>Runs an animation until it ends or is interrupted. Must not be called while another animation is running.</summary>
    /// <param name="play">The animation. When its token is cancelled, it must end soon, but clicks work again at once.</param>
    /// <returns>False if the player has interrupted the animation, so that the screen shows the current state instead, or has left the game.</returns>
    public async Task<bool> Play(Func<CancellationToken, Task> play)
    {
        using var running = _running = new CancellationTokenSource();
        Group.TakesPointers = false;
        var playing = play(running.Token);
        await Wait.Until(() => playing.IsCompleted || running.IsCancellationRequested);
        _running = null;
        Group.TakesPointers = true;
        await playing;
        bool isInterrupted = running.IsCancellationRequested;
        if (screen.IsDestroyed || Profile.current == null)
            return false;
        // If the next animation is already running, it shows the current state itself.
        if (isInterrupted && !IsRunning && SeasonPass.InstanceReadonly.progress is { completed: false } season)
        {
            screen.ProgressBar.SetView();
            screen.CurrentTab.SetView(season, screenData: null, isTabUpdate: true);
        }
        return !isInterrupted;
    }

    public void Interrupt() => _running?.Cancel();
}
