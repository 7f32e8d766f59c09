namespace Engine;

/// <summary>A running call of <see cref="Animator.PlayAsync(string, string?)"/>.</summary>
sealed class AwaitedPlay(string trigger, string tag)
{
    readonly TaskCompletionSource<bool> _done = new();

    public string Trigger => trigger;
    public string Tag => tag;
    public Task<bool> Task => _done.Task;

    /// <summary>Whether the animator has entered the state that <c>PlayAsync</c> waits for.</summary>
    public bool HasBegun { get; set; }

    public void End(bool played) => _done.TrySetResult(played);
}
