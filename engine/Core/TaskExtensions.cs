using System.Runtime.CompilerServices;

namespace Engine;

public static class TaskExtensions
{
    static volatile object? s_currentRun;

    /// <summary>An object that identifies the current run of the game. The game sets a new one when it restarts.</summary>
    /// <remarks>If a task of an earlier run fails, this isn't logged as an error.</remarks>
    public static object? CurrentRun
    {
        set => s_currentRun = value;
    }

    /// <summary>Lets a task run without awaiting it, and logs its exception with the caller's file and line. Every such task needs this.</summary>
    /// <remarks>
    /// Cancelled tasks don't count as failed, unless the reason is a timeout, as for a request that a server hasn't answered.
    /// If a task fails after the <see cref="CurrentRun"/> in which it was started, this is logged as information, not as an error.
    /// </remarks>
    public static void Forget(this Task? task, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        if (task == null || task.IsCompletedSuccessfully)
            return;
        // Runs immediately on the thread on which the task fails, so that the log has the right order.
        task.ContinueWith(static (task, place) => LogFailure(task, ((string, int, object?))place!), (file, line, s_currentRun),
            CancellationToken.None, TaskContinuationOptions.NotOnRanToCompletion | TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
    }

    /// <summary>Lets the caller wait until a task has ended, without an exception if it failed.</summary>
    public static ConfiguredTaskAwaitable Settled(this Task task) =>
        task.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);

    static void LogFailure(Task task, (string File, int Line, object? Run) begun)
    {
        if ((task.Exception is { InnerExceptions: [var only] } ? only : task.Exception ?? FindTimeout(task)) is not { } failure)
            return;
        string place = $"{Path.GetFileName(begun.File)}:{begun.Line}";
        if (begun.Run == s_currentRun)
            Log.Exception(failure, place);
        else
            Log.Info($"A task from before the restart failed: {failure.GetType().Name}: {failure.Message}", place);
    }

    /// <summary>Returns the exception of a cancelled task if the reason is a timeout, otherwise null. Only awaiting the task reveals the reason.</summary>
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
