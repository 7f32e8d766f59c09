namespace Corvane;

/// <summary>The log of the shared logic. The host provides the implementation.</summary>
public interface ILogger : IDisposable
{
    void Log(string? message);
    void LogError(string? message);
    void LogWarning(string? message);
    void LogException(Exception exception);

    /// <summary>Adds a named value to all lines until the returned scope is disposed.</summary>
    IDisposable BeginScope(string name, object? value);

    /// <summary>Returns a logger that adds the value to all of its lines.</summary>
    ILogger ForContext(string name, object? value);
}
