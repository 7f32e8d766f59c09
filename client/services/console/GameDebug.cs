using Corvane.Network;

namespace Corvane.Services;

/// <summary>Stores the log for the developers' console, and reports new kinds of errors to the server.</summary>
/// <remarks>Can be called from any thread, except for <see cref="CreateDebugEnvironment"/> and <see cref="CopyLog"/>.</remarks>
public static class GameDebug
{
    public const string SCENE_NAME = "DebugUI";

    /// <summary>The highest number of errors that a process reports, and the number of characters at the start of a message that identify an error.</summary>
    const int MaxReports = 26, KindLength = 32;

    /// <summary>The highest number of stored lines, enough for several hours. When it is reached, the older half is removed.</summary>
    const int MaxLines = 20_000;

    static readonly List<string> Lines = [];
    static readonly HashSet<string> ReportedErrors = [];

    static string? s_firstError;
    static int s_errors;

    /// <summary>The first line of the first error since the last call of <see cref="ClearErrors"/>. Null if there was none.</summary>
    public static string? FirstError => Volatile.Read(ref s_firstError);

    public static int ErrorCount => Volatile.Read(ref s_errors);

    public static int LogCount
    {
        get
        {
            lock (Lines)
                return Lines.Count;
        }
    }

    /// <summary>Starts to store the log, and removes everything that was stored before.</summary>
    public static void Init()
    {
        Log.Written -= OnLogCallback;
        ClearErrors();
        lock (ReportedErrors)
            ReportedErrors.Clear();
        lock (Lines)
            Lines.Clear();
        Log.Written += OnLogCallback;
    }

    /// <summary>Creates the developers' console for this run of the game, unless it already exists.</summary>
    public static void CreateDebugEnvironment()
    {
        if (App.Scenes.Find(SCENE_NAME) == null)
            App.Scenes.Create(SCENE_NAME).Add(new DebugView { With = [.. Features.All<ConsolePart>().Select(part => part.Create())] });
    }

    public static void ClearErrors()
    {
        Volatile.Write(ref s_errors, 0);
        Volatile.Write(ref s_firstError, null);
    }

    /// <summary>Returns the label with the number of errors. Without errors, the label doesn't change.</summary>
    public static string GetErrorsLabel(string label) => ErrorCount < 1 ? label : $"{label} (<b><color=red>{ErrorCount} errors</color></b>)";

    /// <summary>Returns the whole log, or one page of it.</summary>
    /// <param name="page">The number of the page, starting with 1, or 0 for the whole log.</param>
    /// <param name="count">The number of lines per page.</param>
    public static string GetLog(int page = 0, int count = 0)
    {
        lock (Lines)
            return string.Join('\n', page < 1 ? Lines : Lines.Skip(count * (page - 1)).Take(count));
    }

    /// <summary>Returns the last lines of the log. The oldest one comes first.</summary>
    public static string[] GetLastLogs(int count)
    {
        lock (Lines)
            return [.. Lines.TakeLast(count)];
    }

    public static void CopyLog() => App.Platform.Clipboard = GetLog();

    static void OnLogCallback(LogEntry entry)
    {
        bool isError = entry.Level >= LogLevel.Error;
        FirebaseWrapper.Log(isError ? $"{entry.Message}\n{entry.Trace}" : entry.Message);
        if (isError)
        {
            Interlocked.CompareExchange(ref s_firstError, entry.Message.Split('\r', '\n')[0], null);
            Interlocked.Increment(ref s_errors);
            SendErrorLog(entry.Message, entry.Trace ?? "");
        }
        string line = $"[{DateTime.Now:o}] {entry.Message}";
        lock (Lines)
        {
            if (Lines.Count >= MaxLines)
                Lines.RemoveRange(0, MaxLines / 2);
            if (isError)
                Lines.AddRange([$"<color=red>{line}</color>", $"<color=red>{entry.Trace}</color>"]);
            else
                Lines.Add(line);
        }
    }

    /// <summary>Reports an error to the server, unless one of the same kind was already reported.</summary>
    static void SendErrorLog(string condition, string trace)
    {
        if (!Connection.Established)
            return;
        lock (ReportedErrors)
            if (ReportedErrors.Count >= MaxReports || !ReportedErrors.Add(condition[..Math.Min(condition.Length, KindLength)]))
                return;
        LogUtils.SendError(condition, trace);
    }
}
