namespace Corvane.Services;

/// <summary>Reports what went wrong, though the game goes on, to the crash reporter. Without one the log has it.</summary>
public static class FirebaseWrapper
{
    public static void Desync(string message) => Log.Warning(message);

    public static void Exception(Exception exception) => Log.Warning(exception.ToString());
}
