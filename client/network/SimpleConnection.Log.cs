namespace Corvane.Network;

// Writes to the log what a connection sends and receives.
public partial class SimpleConnection
{
    protected static void Log(string message) => Engine.Log.Info($"[NET] <b>{message}</b>");

    protected static void LogWarning(string message) => Engine.Log.Warning($"[NET] <b><color=red>{message}</color></b>");

    protected static void LogException(Exception failure, string message) => LogWarning($"{message}\n{failure}");

    /// <summary>Logs a message. Lists only the names of changed modules, because writing their contents would take longer than the request.</summary>
    protected static void LogMessage(SharedMessage message, string text)
    {
        if (message.Error is { } error)
        {
            LogWarning($"{text}\n{error.Type} {error.Message}");
            return;
        }
        string changes = message.ProfileData?.Data is { } modules ? $"\nchanges {string.Join(", ", modules.Keys)}" : "";
        Log($"{text}\n{message.Data?.ToDebugString() ?? "No data"}{changes}");
    }
}
