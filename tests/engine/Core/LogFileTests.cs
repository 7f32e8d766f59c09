namespace Engine.Tests;

public sealed class LogFileTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("log").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void TheLogOfTheRunBeforeStays()
    {
        using (LogFile.TryOpen(_folder))
        {
            Log.Info("<b>first</b> run");
            // A second program must not take the file of a game that is open.
            Assert.Null(LogFile.TryOpen(_folder));
        }
        using (LogFile.TryOpen(_folder))
            Log.Info("second run");
        Assert.Contains(" first run\n", Read("log-before.txt"));
        Assert.Contains(" second run\n", Read("log.txt"));
        Assert.DoesNotContain("second run", Read("log-before.txt"));
    }

    string Read(string file) => File.ReadAllText(Path.Combine(_folder, file)).ReplaceLineEndings("\n");
}
