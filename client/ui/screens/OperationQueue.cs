namespace Corvane.Gui;

/// <summary>Runs asynchronous operations one after another. If an operation fails, those that are already waiting fail, too.</summary>
sealed class OperationQueue
{
    Task _last = Task.CompletedTask;

    public bool IsBusy => !_last.IsCompleted;

    /// <summary>Adds an operation. If no other operation is running, it starts in the next frame.</summary>
    public Task<T> Add<T>(Func<Task<T>> operation)
    {
        var task = Run(operation, previous: IsBusy ? _last : null);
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

    static async Task<T> Run<T>(Func<Task<T>> operation, Task? previous)
    {
        if (previous == null)
            await Wait.NextFrame;
        else
            await previous;
        return await operation();
    }
}
