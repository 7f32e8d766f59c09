namespace Corvane.Tests;

/// <summary>Records log messages for tests that call <see cref="Capture"/>. Each test receives only its own messages, even after an await.</summary>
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
