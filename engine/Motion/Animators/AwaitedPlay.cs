namespace Engine;

/// <summary>A call of <see cref="Animator.PlayAsync(string, string?)"/>. It completes when a state with the awaited tag has ended.</summary>
/// <remarks>The animator reports what happens to its states. After the call has completed, these reports have no effect.</remarks>
sealed class AwaitedPlay(string trigger, string tag)
{
    readonly TaskCompletionSource<bool> _done = new();

    /// <summary>Whether the current state is the awaited one.</summary>
    bool _isPlaying;

    public Task<bool> Task => _done.Task;

    /// <summary>Called when a transition uses a trigger, before the old state is left.</summary>
    public void OnTrigger(string used)
    {
        // The awaited state begins only now. The end of the old state must not complete the call, even if it has the same tag.
        if (used == trigger)
            _isPlaying = false;
    }

    /// <summary>Called when a state begins, and when the call may have been made during the state that it waits for.</summary>
    public void OnState(AnimatorState state, bool hasEnded)
    {
        if (state.Tag != tag)
            return;
        _isPlaying = true;
        if (hasEnded)
            End(true);
    }

    /// <summary>Called when the current state has ended or is left.</summary>
    public void OnStateEnd()
    {
        if (_isPlaying)
            End(true);
    }

    /// <summary>Completes the call. The code that awaits it runs at once, and may already use the animator.</summary>
    /// <param name="played">Whether the awaited state was played.</param>
    public void End(bool played) => _done.TrySetResult(played);
}
