namespace Corvane;

/// <summary>Writes messages of the shared logic to the engine's log. Ignores scopes, because the engine's log has none.</summary>
public sealed class DebugLogger : ILogger
{
    public void Log(string? message) => Engine.Log.Info(message ?? "");

    public void LogError(string? message) => Engine.Log.Error(message ?? "");

    public void LogWarning(string? message) => Engine.Log.Warning(message ?? "");

    public void LogException(Exception exception) => Engine.Log.Exception(exception);

    public IDisposable BeginScope(string name, object? value) => new DebugLoggerContext();

    public ILogger ForContext(string name, object? value) => this;

    public void Dispose() { }

    sealed class DebugLoggerContext : IDisposable
    {
        public void Dispose() { }
    }
}
