using System.Runtime.CompilerServices;

namespace Corvane;

/// <summary>
/// An operation that can be awaited but isn't a task, such as a dialog or a camera move. Only the main thread may
/// use it.
/// </summary>
public interface IAwaitable : INotifyCompletion
{
    bool IsCompleted { get; }
    void GetResult();
    IAwaitable GetAwaiter();

    /// <summary>Removes a continuation, so that it isn't called when the operation ends.</summary>
    void Cancel(Action continuation);
}

/// <inheritdoc cref="IAwaitable"/>
public interface IAwaitable<out T> : INotifyCompletion
{
    bool IsCompleted { get; }
    T GetResult();
    IAwaitable<T> GetAwaiter();

    /// <inheritdoc cref="IAwaitable.Cancel"/>
    void Cancel(Action continuation);
}

/// <inheritdoc cref="IAwaitable"/>
public abstract class Awaitable : IAwaitable
{
    public abstract bool IsCompleted { get; }

    public virtual void GetResult() { }

    public virtual IAwaitable GetAwaiter() => this;

    public abstract void Cancel(Action continuation);

    public abstract void OnCompleted(Action continuation);
}

/// <inheritdoc cref="IAwaitable"/>
public abstract class Awaitable<T> : IAwaitable<T>
{
    public abstract bool IsCompleted { get; }

    public abstract T GetResult();

    public virtual IAwaitable<T> GetAwaiter() => this;

    public abstract void Cancel(Action continuation);

    public abstract void OnCompleted(Action continuation);
}
