using System.Runtime.CompilerServices;

namespace Corvane;

/// <summary>Something to wait for that is no task: a dialog, a camera move. It belongs to the main thread.</summary>
public interface IAwaitable : INotifyCompletion
{
    bool IsCompleted { get; }
    void GetResult();
    IAwaitable GetAwaiter();

    /// <summary>Withdraws a continuation: whoever waited has given up.</summary>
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
