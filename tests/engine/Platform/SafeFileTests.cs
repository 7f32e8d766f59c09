/*
 * Checks, with real files in a temporary folder, that SafeFile.Write replaces a file completely or
 * not at all, and when it keeps the replaced one.
 */
namespace Engine.Tests;

public sealed class SafeFileTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("files").FullName;

    string FilePath => Path.Combine(_folder, "farm");

    string KeptPath => Path.Combine(_folder, "farm.old");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void WriteThatFailsHalfwayLeavesTheOldFileAsItIs()
    {
        File.WriteAllText(FilePath, "old");
        Assert.Throws<IOException>(() => SafeFile.Write(FilePath, stream =>
        {
            stream.Write("ne"u8);
            // Flushing sends the half-written text on before the failure, so it doesn't just wait
            // in a buffer.
            stream.Flush();
            throw new IOException("The disk is full.");
        }, keepTo: KeptPath));
        Assert.Equal("old", File.ReadAllText(FilePath));
        Assert.False(File.Exists(KeptPath));
    }

    [Fact]
    public void ReplacedFileIsKeptOnlyIfRequested()
    {
        Write("one", KeptPath);
        Write("two", KeptPath);
        Write("three", null);
        // The first write had nothing to keep, the second kept "one", and the third replaced "two"
        // without touching the kept file.
        Assert.Equal(("three", "one"), (File.ReadAllText(FilePath), File.ReadAllText(KeptPath)));

        void Write(string text, string? keepTo) => SafeFile.Write(FilePath, stream => stream.Write(System.Text.Encoding.UTF8.GetBytes(text)), keepTo: keepTo);
    }
}
