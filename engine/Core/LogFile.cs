using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Engine;

/// <summary>Writes the log to a file, because players who start the game with a click don't see a terminal. The previous run's file is kept, too.</summary>
sealed class LogFile : IDisposable
{
    const string Name = "log.txt", NameBefore = "log-before.txt";

    /// <summary>How long to wait if the file is locked. If another running game uses it, waiting longer doesn't help.</summary>
    static readonly TimeSpan s_maxWait = TimeSpan.FromSeconds(1);

    readonly SafeFileHandle _file;

    internal LogFile(string path)
    {
        _file = SafeFile.WhenFree(() => File.OpenHandle(path, FileMode.Create, FileAccess.Write, FileShare.Read), s_maxWait);
        Log.Written += Write;
        AppDomain.CurrentDomain.UnhandledException += WriteLast;
    }

    /// <summary>Opens the log file. Returns null if that fails, for example because another running game uses the file.</summary>
    public static LogFile? TryOpen(string folder)
    {
        string path = Path.Combine(folder, Name);
        try
        {
            if (File.Exists(path))
            {
                SafeFile.WhenFree(() => File.Open(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None), s_maxWait).Dispose();
                SafeFile.WhenFree(() => File.Move(path, Path.Combine(folder, NameBefore), overwrite: true), s_maxWait);
            }
            return new(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Info($"The log file can't be written: {exception.Message}");
            return null;
        }
    }

    public void Dispose()
    {
        Log.Written -= Write;
        AppDomain.CurrentDomain.UnhandledException -= WriteLast;
        lock (_file)
            _file.Dispose();
    }

    void Write(LogEntry entry) => Write(Log.Plain(entry));

    /// <summary>Logs the exception that ends the process, which the system would only print on a terminal.</summary>
    void WriteLast(object sender, UnhandledExceptionEventArgs end) => Write($"The game has crashed: {end.ExceptionObject}");

    /// <summary>Appends a line, or drops it if the disk is full. Writes without a buffer, because emptying one when the file is closed could fail.</summary>
    void Write(string text)
    {
        byte[] line = Encoding.UTF8.GetBytes($"{DateTime.Now:HH:mm:ss} {text}{Environment.NewLine}");
        try
        {
            lock (_file)
                RandomAccess.Write(_file, line, RandomAccess.GetLength(_file));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { }
    }
}
