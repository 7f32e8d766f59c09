namespace Corvane;

/// <summary>Waits until the first of several operations completes. Follows the operations only while somebody waits.</summary>
sealed class ListOfAwaitableAny(IAwaitable[] awaitables) : OnDemandAwaitable
{
    bool _isCompleted;

    public override bool IsCompleted => _isCompleted;

    protected override void Start()
    {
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

    protected override void Stop() => Array.ForEach(awaitables, awaitable => awaitable.Cancel(Complete));

    void Complete()
    {
        if (_isCompleted)
            return;
        _isCompleted = true;
        Finish();
    }
}
