namespace Corvane;

/// <summary>The base of awaitables that do something only while somebody waits for them, such as following a module.</summary>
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
        _continuations -= continuation;
        if (_continuations == null)
            Stop();
    }

    /// <summary>Called when somebody begins to wait, unless others are already waiting.</summary>
    protected abstract void Start();

    /// <summary>Called when nobody waits any more because all have cancelled.</summary>
    protected abstract void Stop();

    /// <summary>Resumes all waiting code.</summary>
    protected void Resume() => Utils.Take(ref _continuations)?.Invoke();
}
