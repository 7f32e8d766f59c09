namespace Corvane;

/// <summary>Waits until the first of several operations completes.</summary>
sealed class ListOfAwaitableAny(IAwaitable[] awaitables) : Awaitable
{
    Action? _callback;
    bool _isCompleted;

    public override bool IsCompleted => _isCompleted;

    public override void OnCompleted(Action continuation)
    {
        _callback = continuation;
        foreach (var awaitable in awaitables)
        {
            // OnCompleted can call back immediately if the operation has already completed.
            if (_isCompleted)
                return;
            if (awaitable.IsCompleted)
                Complete();
            else
                awaitable.OnCompleted(Complete);
        }
    }

    public override void Cancel(Action continuation)
    {
        _callback = null;
        Withdraw();
    }

    void Complete()
    {
        if (_isCompleted)
            return;
        _isCompleted = true;
        Withdraw();
        Utils.Take(ref _callback)?.Invoke();
    }

    void Withdraw()
    {
        foreach (var awaitable in awaitables)
            awaitable.Cancel(Complete);
    }
}
