using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Engine;

/// <summary>Keeps the log for those who start the game by a click and see no terminal. That of the run before stays beside it.</summary>
sealed class LogFile : IDisposable
{
    const string Name = "log.txt", NameBefore = "log-before.txt";

    readonly SafeFileHandle _file;

    internal LogFile(string path)
    {
        _file = File.OpenHandle(path, FileMode.Create, FileAccess.Write, FileShare.Read);
        Log.Written += Write;
        AppDomain.CurrentDomain.UnhandledException += WriteLast;
    }

    /// <summary>Null when it can't be written, or when another game that is open writes it.</summary>
    public static LogFile? TryOpen(string folder)
    {
        string path = Path.Combine(folder, Name);
        try
        {
            if (File.Exists(path))
            {
                File.Open(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None).Dispose();
                SafeFile.Move(path, Path.Combine(folder, NameBefore));
            }
            return new(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Info($"There is no log file of this run: {exception.Message}");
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

    /// <summary>The system tells it only on a terminal.</summary>
    void WriteLast(object sender, UnhandledExceptionEventArgs end) => Write($"The game ends: {end.ExceptionObject}");

    /// <summary>What a full disk doesn't take is left out. Nothing is kept back that could fail when the file is closed.</summary>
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
