namespace Corvane.Gui;

/// <summary>Runs asynchronous operations one after another. If an operation fails, those that are already waiting fail, too.</summary>
sealed class OperationQueue
{
    Task _last = Task.CompletedTask;

    public bool IsBusy => !_last.IsCompleted;

    /// <summary>Adds an operation. If no other operation is running, it starts in the next frame.</summary>
    public Task<T> Add<T>(Func<Task<T>> operation)
    {
        var task = IsBusy ? RunAfter(_last, operation) : RunNext(operation);
        _last = task;
        return task;
    }

    /// <summary>Adds an operation that runs even if those before it fail.</summary>
    public async Task<T> AddIndependent<T>(Func<Task<T>> operation)
    {
        while (IsBusy)
            await Task.WhenAny(_last);
        return await Add(operation);
    }

    static async Task<T> RunNext<T>(Func<Task<T>> operation)
    {
        await Wait.NextFrame;
        return await operation();
    }

    static async Task<T> RunAfter<T>(Task previous, Func<Task<T>> operation)
    {
        await previous;
        return await operation();
    }
}
