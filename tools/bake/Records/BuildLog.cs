namespace Corvane.Bake.Records;

/// <summary>Prints the warnings and errors that the shared logic logs while the build loads the configuration, but no other messages.</summary>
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
