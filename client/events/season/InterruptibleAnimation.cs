namespace Corvane.Gui.Events;

/// <summary>Runs a long animation that the player can interrupt. While it is running, the components in <paramref name="quiet"/> ignore clicks.</summary>
public sealed class InterruptibleAnimation(CanvasGroup quiet)
{
    /// <summary>Cancels the running animation. Null if none is running.</summary>
    CancellationTokenSource? _running;

    public bool IsRunning => _running != null;

    /// <summary>Runs an animation until it ends or is interrupted. Must not be called while another animation is running.</summary>
    /// <param name="play">The animation. When its token is cancelled, it must end soon, but clicks work again at once.</param>
    /// <returns>True if the animation was interrupted. The caller must then show the final state.</returns>
    public async Task<bool> Play(Func<CancellationToken, Task> play)
    {
        using var running = _running = new CancellationTokenSource();
        quiet.TakesPointers = false;
        var playing = play(running.Token);
        await Wait.Until(() => playing.IsCompleted || running.IsCancellationRequested);
        _running = null;
        quiet.TakesPointers = true;
        await playing;
        return running.IsCancellationRequested;
    }

    public void Interrupt() => _running?.Cancel();
}
