namespace Engine.Testing;

/// <summary>Collects the errors in the log, so that a test with logged errors fails even if all its assertions hold.</summary>
sealed class LoggedErrors : IDisposable
{
    readonly List<LogEntry> _entries = [];

    public LoggedErrors() => Log.Written += Keep;

    /// <summary>Whether errors are ignored, because the test expects them at the moment.</summary>
    public bool AreExpected { get; set; }

    /// <summary>Throws an exception with the messages of all collected errors, if there are any, and clears the list.</summary>
    public void Throw()
    {
        LogEntry[] entries;
        lock (_entries)
        {
            entries = [.. _entries];
            _entries.Clear();
        }
        if (entries.Length > 0 && !AreExpected)
            throw new LoggedErrorException(string.Join(Environment.NewLine, entries.Select(entry => entry.Trace ?? entry.Message)));
    }

    public void Dispose() => Log.Written -= Keep;

    void Keep(LogEntry entry)
    {
        if (entry.Level >= LogLevel.Error)
            lock (_entries)
                _entries.Add(entry);
    }
}
