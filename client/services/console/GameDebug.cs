using Corvane.Network;

namespace Corvane.Services;

/// <summary>Keeps what the game logs for the developers' console, and reports new kinds of errors to the server.</summary>
/// <remarks>Callable from any thread: everybody logs.</remarks>
public static class GameDebug
{
    public const string SCENE_NAME = "DebugUI";

    /// <summary>Kinds of errors that one run of the process reports, and how much of a message makes a kind.</summary>
    const int MaxReports = 26, KindLength = 32;

    /// <summary>Hours of play. Older lines go, half of them at a time.</summary>
    const int MaxLines = 20_000;

    static readonly List<string> Lines = [];
    static readonly HashSet<string> ReportedErrors = [];

    static string? s_firstError;
    static int s_errors;

    /// <summary>The first line of the first error since <see cref="ClearErrors"/>.</summary>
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

    /// <summary>From now on all that is logged is kept, and nothing from before.</summary>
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

    /// <summary>Brings the console into this run of the game.</summary>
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

    /// <summary>Adds the number of errors, if there are any.</summary>
    public static string GetErrorsLabel(string label) => ErrorCount < 1 ? label : $"{label} (<b><color=red>{ErrorCount} errors</color></b>)";

    /// <param name="page">The first is 1. Below that, everything is one page.</param>
    /// <param name="count">Lines of a page.</param>
    public static string GetLog(int page, int count)
    {
        lock (Lines)
            return string.Join('\n', page < 1 ? Lines : Lines.Skip(count * (page - 1)).Take(count));
    }

    /// <summary>Oldest first.</summary>
    public static string[] GetLastLogs(int count)
    {
        lock (Lines)
            return [.. Lines.TakeLast(count)];
    }

    public static void CopyLog() => App.Platform.Clipboard = GetLog(0, 0);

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

    /// <summary>Once for each kind of error.</summary>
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
