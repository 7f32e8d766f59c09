namespace Engine.Testing;

/// <summary>Errors in the log, which a player would not see and a test must not miss.</summary>
sealed class LostErrors : IDisposable
{
    readonly List<LogEntry> _entries = [];

    public LostErrors() => Log.Written += Keep;

    /// <summary>They are part of what is tested, and nobody has to hear of them.</summary>
    public bool AreExpected { get; set; }

    /// <summary>Throws when there are any, with all their messages, and forgets them.</summary>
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
