namespace Corvane;

/// <summary>Ends when its owner says so.</summary>
public class CallbackAwaitable : Awaitable
{
    readonly ContinuationList continuation = new();
    bool completed;

    public override bool IsCompleted => completed;

    public override void OnCompleted(Action callback) => continuation.Add(callback);

    public override void Cancel(Action callback) => continuation.RemoveLast(callback);

    public void Callback()
    {
        completed = true;
        continuation.Run();
    }
}

/// <summary>Ends with a result when its owner says so.</summary>
public class CallbackAwaitable<T> : Awaitable<T>
{
    readonly ContinuationList continuation = new();
    bool completed;
    T result = default!;

    public override bool IsCompleted => completed;

    public override T GetResult() => result;

    public override void OnCompleted(Action callback) => continuation.Add(callback);

    public override void Cancel(Action callback) => continuation.RemoveLast(callback);

    /// <summary>A later call replaces the result.</summary>
    public void Callback(T value)
    {
        result = value;
        completed = true;
        continuation.Run();
    }
}
