namespace Corvane.Client.Tests;

/// <summary>Records the messages that the game logs, until it is disposed. For example, each analytics event and each opened address is logged.</summary>
sealed class LogRecorder : IDisposable
{
    readonly List<string> _messages = [];

    public LogRecorder() => Log.Written += Record;

    public void Dispose() => Log.Written -= Record;

    /// <summary>Returns the recorded messages that contain a text.</summary>
    public string[] Find(string text)
    {
        lock (_messages)
            return [.. _messages.Where(message => message.Contains(text))];
    }

    /// <summary>Returns the analytics events of the client that contain a text, such as the event's type or a parameter.</summary>
    public string[] FindAnalytics(string text) => [.. Find(text).Where(message => message.StartsWith("[ANALYTICS CLIENT]"))];

    /// <summary>Keeps a message. Uses a lock, because the server writes to the log on another thread.</summary>
    void Record(LogEntry entry)
    {
        lock (_messages)
            _messages.Add(entry.Message);
    }
}
