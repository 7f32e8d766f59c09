namespace Corvane;

/// <summary>Sends what the shared logic logs to the engine's log, which knows no scopes.</summary>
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
