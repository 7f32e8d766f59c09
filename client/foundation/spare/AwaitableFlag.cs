using System.Runtime.CompilerServices;

namespace Corvane;

/// <summary>A signal that can be awaited repeatedly. Raising it resumes all waiting code or, if no code is waiting, the next code that awaits it.</summary>
public class AwaitableFlag<T> : INotifyCompletion
{
    Action? _continuations;
    T _data = default!;

    public bool IsCompleted { get; private set; }

    public AwaitableFlag<T> GetAwaiter() => this;

    public void Raise(T data)
    {
        _data = data;
        var continuations = Utils.Take(ref _continuations);
        IsCompleted = continuations == null;
        continuations?.Invoke();
    }

    public void OnCompleted(Action continuation) => _continuations += continuation;

    public T GetResult()
    {
        IsCompleted = false;
        return _data;
    }
}

/// <summary>An <see cref="AwaitableFlag{T}"/> that passes no data to the waiting code.</summary>
public sealed class AwaitableFlag : AwaitableFlag<bool>
{
    public void Raise() => Raise(false);
}
