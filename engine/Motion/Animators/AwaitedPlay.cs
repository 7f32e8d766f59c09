namespace Engine;

/// <summary>Somebody waits for a state to play through.</summary>
sealed class AwaitedPlay(string trigger, string tag)
{
    readonly TaskCompletionSource<bool> _done = new();

    public string Trigger => trigger;
    public string Tag => tag;
    public Task<bool> Task => _done.Task;

    /// <summary>The state runs: its end is the one that is waited for.</summary>
    public bool HasBegun { get; set; }

    public void End(bool played) => _done.TrySetResult(played);
}
