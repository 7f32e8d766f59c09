namespace Corvane;

/// <summary>Waits until the first of several operations completes. Follows the operations only while somebody waits.</summary>
sealed class ListOfAwaitableAny(IAwaitable[] awaitables) : OnDemandAwaitable
{
    public override bool IsCompleted => Array.Exists(awaitables, awaitable => awaitable.IsCompleted);

    protected override void Start()
    {
        if (IsCompleted)
            Resume();
        else
            Array.ForEach(awaitables, awaitable => awaitable.OnCompleted(Complete));
    }

    protected override void Stop() => Array.ForEach(awaitables, awaitable => awaitable.Cancel(Complete));

    void Complete()
    {
        // The other operations must not call back any more.
        Stop();
        Resume();
    }
}
