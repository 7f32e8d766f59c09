namespace Corvane.Tests;

/// <summary>Keeps the log lines of those tests that ask for them, each test its own, also across awaits.</summary>
sealed class TestLog : ILogger
{
    static readonly AsyncLocal<List<string>?> Lines = new();

    public static List<string> Capture() => Lines.Value = [];

    public void Log(string? message) => Add(message);

    public void LogError(string? message) => Add(message);

    public void LogWarning(string? message) => Add(message);

    public void LogException(Exception exception) => Add(exception.Message);

    public IDisposable BeginScope(string name, object? value)
    {
        Add($"[{name}: {value}]");
        return new ConsoleLoggerScope();
    }

    public ILogger ForContext(string name, object? value) => this;

    public void Dispose() { }

    static void Add(string? line)
    {
        if (Lines.Value is not { } lines)
            return;
        lock (lines)
            lines.Add(line ?? "");
    }
}
