namespace Corvane;

/// <summary>An awaitable that completes when <see cref="Callback"/> is called.</summary>
public class CallbackAwaitable : Awaitable
{
    readonly ContinuationList _continuation = new();
    bool _completed;

    public override bool IsCompleted => _completed;

    public override void OnCompleted(Action callback) => _continuation.Add(callback);

    public override void Cancel(Action callback) => _continuation.RemoveLast(callback);

    public void Callback()
    {
        _completed = true;
        _continuation.Run();
    }
}

/// <summary>An awaitable that completes with a result when <see cref="Callback"/> is called.</summary>
public class CallbackAwaitable<T> : Awaitable<T>
{
    readonly ContinuationList _continuation = new();
    bool _completed;
    T _result = default!;

    public override bool IsCompleted => _completed;

    public override T GetResult() => _result;

    public override void OnCompleted(Action callback) => _continuation.Add(callback);

    public override void Cancel(Action callback) => _continuation.RemoveLast(callback);

    /// <summary>Sets the result and completes the awaitable. A second call replaces the result.</summary>
    public void Callback(T value)
    {
        _result = value;
        _completed = true;
        _continuation.Run();
    }
}
