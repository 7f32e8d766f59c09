using System.Runtime.ExceptionServices;

namespace Engine.Testing;

/// <summary>Notices when the main thread waits for locked files, without measuring the time.</summary>
static class FileRetries
{
    /// <summary>Runs an action, and returns how often it has tried again on this thread to use a file that another program has locked.</summary>
    public static int Count(Action action)
    {
        int thread = Environment.CurrentManagedThreadId;
        // A set, because an exception that is rethrown is reported again.
        var failures = new HashSet<Exception>(ReferenceEqualityComparer.Instance);
        AppDomain.CurrentDomain.FirstChanceException += Keep;
        try
        {
            action();
        }
        finally
        {
            AppDomain.CurrentDomain.FirstChanceException -= Keep;
        }
        // Each failed attempt throws one of these types, but no derived one. After the last attempt, SafeFile adds a FileInUseException.
        int attempts = failures.Count(failure => failure.GetType() == typeof(IOException) || failure.GetType() == typeof(UnauthorizedAccessException));
        return attempts - failures.Count(failure => failure is FileInUseException);

        void Keep(object? sender, FirstChanceExceptionEventArgs thrown)
        {
            if (Environment.CurrentManagedThreadId == thread)
                failures.Add(thrown.Exception);
        }
    }
}
