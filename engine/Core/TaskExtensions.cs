using System.Runtime.CompilerServices;

namespace Engine;

public static class TaskExtensions
{
    /// <summary>The one way not to await a task: its failure is logged with the caller's place.</summary>
    /// <remarks>A cancelled task has not failed.</remarks>
    public static void Forget(this Task? task, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        if (task == null || task.IsCompletedSuccessfully)
            return;
        // Runs inside the step that fails, on whatever thread that is: the log then names things in the order in which they happened.
        task.ContinueWith(static (task, place) => LogFailure(task.Exception!, ((string, int))place!), (file, line),
            CancellationToken.None, TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
    }

    /// <summary>Who awaits this goes on when the task has ended, even if it has failed.</summary>
    public static ConfiguredTaskAwaitable Settled(this Task task) => task.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);

    static void LogFailure(AggregateException failure, (string File, int Line) place) =>
        Log.Exception(failure.InnerExceptions.Count == 1 ? failure.InnerExceptions[0] : failure, $"{Path.GetFileName(place.File)}:{place.Line}");
}
