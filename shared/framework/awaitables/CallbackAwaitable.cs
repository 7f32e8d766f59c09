namespace Corvane;

/// <summary>Ends when its owner says so.</summary>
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

/// <summary>Ends with a result when its owner says so.</summary>
public class CallbackAwaitable<T> : Awaitable<T>
{
    readonly ContinuationList _continuation = new();
    bool _completed;
    T _result = default!;

    public override bool IsCompleted => _completed;

    public override T GetResult() => _result;

    public override void OnCompleted(Action callback) => _continuation.Add(callback);

    public override void Cancel(Action callback) => _continuation.RemoveLast(callback);

    /// <summary>A later call replaces the result.</summary>
    public void Callback(T value)
    {
        _result = value;
        _completed = true;
        _continuation.Run();
    }
}
