namespace Corvane;

/// <summary>The base of awaitables that follow something, such as a module, only while code is waiting for them.</summary>
abstract class OnDemandAwaitable : Awaitable
{
    Action? _continuations;

    public sealed override void OnCompleted(Action continuation)
    {
        bool isFirst = _continuations == null;
        _continuations += continuation;
        if (isFirst)
            Start();
    }

    public sealed override void Cancel(Action continuation)
    {
        bool wasAwaited = _continuations != null;
        _continuations -= continuation;
        if (wasAwaited && _continuations == null)
            Stop();
    }

    /// <summary>Starts to follow the awaited thing. Called when code begins to wait, unless other code is already waiting.</summary>
    protected abstract void Start();

    /// <summary>Undoes <see cref="Start"/>. Called at the end of the wait: by <see cref="Finish"/>, or when all waiting code has cancelled.</summary>
    protected abstract void Stop();

    /// <summary>Ends the wait and resumes the waiting code. Derived classes call this when the awaited thing has happened.</summary>
    protected void Finish()
    {
        Stop();
        Utils.Take(ref _continuations)?.Invoke();
    }
}
