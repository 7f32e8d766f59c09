namespace Corvane.Gui;

/// <summary>Runs operations strictly one after another. The failure of one is that of all which waited for it then; the next one begins anew.</summary>
sealed class OperationQueue
{
    Task _last = Task.CompletedTask;

    public bool IsBusy => !_last.IsCompleted;

    /// <summary>Begins in the next frame at the earliest.</summary>
    public Task<T> Add<T>(Func<Task<T>> operation)
    {
        var task = IsBusy ? RunAfter(_last, operation) : RunNext(operation);
        _last = task;
        return task;
    }

    /// <summary>For an operation that has nothing to do with those before it: their failure doesn't keep it from running.</summary>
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
