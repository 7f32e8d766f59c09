namespace Corvane;

/// <summary>Where the shared logic logs. A host brings its own.</summary>
public interface ILogger : IDisposable
{
    void Log(string? message);
    void LogError(string? message);
    void LogWarning(string? message);
    void LogException(Exception exception);

    /// <summary>Names a value for the lines written until the scope is disposed.</summary>
    IDisposable BeginScope(string name, object? value);

    /// <summary>A logger whose lines all carry the value.</summary>
    ILogger ForContext(string name, object? value);
}
