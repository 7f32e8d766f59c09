/*
 * Opens real log files in a temporary folder, writes through the static Log class and compares
 * what reached the disk. xUnit creates a new instance for each test, so each one starts with an
 * empty folder, which Dispose deletes. The log must be closed before Read opens it, which is why
 * the assertions on file contents follow the using blocks.
 */
namespace Engine.Tests;

public sealed class LogFileTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("log").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void LogOfThePreviousRunIsKept()
    {
        using (LogFile.TryOpen(_folder))
        {
            // The tags must not reach the file: the test later looks for " first run" without
            // them.
            Log.Info("<b>first</b> run");
            // A second program can't open the log of a game that is still running.
            Assert.Null(LogFile.TryOpen(_folder));
        }
        // Opening the folder again moves the first log to log-before.txt and starts a new log.txt.
        using (LogFile.TryOpen(_folder))
            Log.Info("second run");
        Assert.Contains(" first run\n", Read("log-before.txt"));
        Assert.Contains(" second run\n", Read("log.txt"));
        Assert.DoesNotContain("second run", Read("log-before.txt"));
    }

    [Fact]
    public void ErrorIsLoggedWithTheStackTraceOfItsCaller()
    {
        using (LogFile.TryOpen(_folder))
            Log.Error("The lantern is broken.");
        // The first line of the trace must be this test itself, so no frame of the logging code
        // may precede it.
        Assert.Contains(
            $" Error: The lantern is broken.\n   at {typeof(LogFileTests).FullName}.{nameof(ErrorIsLoggedWithTheStackTraceOfItsCaller)}()",
            Read("log.txt"));
    }

    /// <summary>The desktop may store the program's console output on the same full disk, so writing to the console fails as well.</summary>
    [Fact]
    public void GameContinuesWithoutALogOnAFullDisk()
    {
        if (!OperatingSystem.IsLinux())
            return;
        var (output, errors) = (Console.Out, Console.Error);
        // Without a buffer and with AutoFlush, a console write fails at once, inside the logging
        // call, and not later on disposal.
        using var full = new StreamWriter("/dev/full",
            new FileStreamOptions { Mode = FileMode.Open, Access = FileAccess.Write, Share = FileShare.ReadWrite, BufferSize = 0 })
        { AutoFlush = true };
        try
        {
            Console.SetOut(full);
            Console.SetError(full);
            using (new LogFile("/dev/full"))
            {
                Log.Info("This fits nowhere.");
                Log.Warning(new string('!', 10_000));
            }
        }
        finally
        {
            // The console writers belong to the whole process, so other tests would write to the
            // full device if they weren't restored.
            Console.SetOut(output);
            Console.SetError(errors);
        }
    }

    string Read(string file) => File.ReadAllText(Path.Combine(_folder, file)).ReplaceLineEndings("\n");
}
