namespace Corvane.Bake.Records;

/// <summary>Shows what goes wrong in the shared logic while the build loads the configuration, and nothing else.</summary>
sealed class BuildLog : ILogger
{
    public void Log(string? message) { }

    public void LogError(string? message) => Console.Error.WriteLine(message);

    public void LogWarning(string? message) => Console.Error.WriteLine(message);

    public void LogException(Exception exception) => Console.Error.WriteLine(exception);

    public IDisposable BeginScope(string name, object? value) => Stream.Null;

    public ILogger ForContext(string name, object? value) => this;

    public void Dispose() { }
}
