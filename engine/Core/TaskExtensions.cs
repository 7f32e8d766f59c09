using System.Runtime.CompilerServices;

namespace Engine;

public static class TaskExtensions
{
    static volatile object? s_era;

    /// <summary>Changes when all that tasks work with is taken away, as when a game begins anew.</summary>
    public static object? Era
    {
        set => s_era = value;
    }

    /// <summary>The one way not to await a task: its failure is logged with the caller's place.</summary>
    /// <remarks>
    /// A cancelled task has not failed, unless it is a request to a server that nobody answers: that ends in the same way.
    /// What fails because its <see cref="Era"/> is over is no error.
    /// </remarks>
    public static void Forget(this Task? task, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        if (task == null || task.IsCompletedSuccessfully)
            return;
        // Runs inside the step that fails, on whatever thread that is: the log then names things in the order in which they happened.
        task.ContinueWith(static (task, place) => LogFailure(task, ((string, int, object?))place!), (file, line, s_era),
            CancellationToken.None, TaskContinuationOptions.NotOnRanToCompletion | TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
    }

    /// <summary>Who awaits this goes on when the task has ended, even if it has failed.</summary>
    public static ConfiguredTaskAwaitable Settled(this Task task) => task.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);

    static void LogFailure(Task task, (string File, int Line, object? Era) begun)
    {
        if ((task.Exception is { InnerExceptions: [var only] } ? only : task.Exception ?? FindTimeout(task)) is not { } failure)
            return;
        string place = $"{Path.GetFileName(begun.File)}:{begun.Line}";
        if (begun.Era == s_era)
            Log.Exception(failure, place);
        else
            Log.Info($"Given up: {failure.GetType().Name}: {failure.Message}", place);
    }

    /// <summary>Only whoever awaits a cancelled task learns the reason.</summary>
    static Exception? FindTimeout(Task cancelled)
    {
        try
        {
            cancelled.GetAwaiter().GetResult();
            return null;
        }
        catch (OperationCanceledException cancellation)
        {
            return cancellation.InnerException is TimeoutException ? cancellation : null;
        }
    }
}
