namespace Corvane;

/// <summary>Logs to the console until the host provides its own logger.</summary>
public sealed class ConsoleLoggerStub : ILogger
{
    public void Log(string? message) => Console.Out.WriteLine(message);

    public void LogError(string? message) => Console.Error.WriteLine(message);

    public void LogWarning(string? message) => Console.Error.WriteLine(message);

    public void LogException(Exception exception)
    {
        Console.Error.WriteLine(exception.Message);
        Console.Error.WriteLine(exception.StackTrace);
    }

    public IDisposable BeginScope(string name, object? value) => new ConsoleLoggerScope();

    public ILogger ForContext(string name, object? value) => this;

    public void Dispose() { }
}

/// <summary>A scope without effect, because the console doesn't show scopes.</summary>
public sealed class ConsoleLoggerScope : IDisposable
{
    public void Dispose() { }
}
