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
            // An earlier operation had already completed, so the wait is over. Following the others would leave callbacks behind.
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
