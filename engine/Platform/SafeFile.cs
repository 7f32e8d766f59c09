namespace Engine;

/// <summary>Writes files in such a way that the old file is kept if the process crashes or the disk is full.</summary>
public static class SafeFile
{
    static readonly int MostTries = OperatingSystem.IsWindows() ? 25 : 1;

    /// <summary>Writes a new file beside the old one and then replaces the old one.</summary>
    /// <param name="path">The path of the file.</param>
    /// <param name="write">Writes the content to a stream.</param>
    /// <param name="flush">Whether to wait until the disk has stored the file, which takes some milliseconds. Then even a power cut can't damage it.</param>
    public static void Write(string path, Action<Stream> write, bool flush = false)
    {
        string beside = path + ".new";
        using (var stream = File.Create(beside))
        {
            write(stream);
            stream.Flush(flush);
        }
        Move(beside, path);
    }

    /// <summary>Moves a file. An existing file at the new path is replaced.</summary>
    public static void Move(string from, string to) => Retry(() => File.Move(from, to, overwrite: true));

    public static void Delete(string path) => Retry(() => File.Delete(path));

    /// <summary>Runs a change to a file.</summary>
    /// <remarks>On Windows, a failed change is repeated for half a second, because virus scanners and backup programs can briefly block new files.</remarks>
    internal static void Retry(Action change, int? tries = null)
    {
        for (int left = tries ?? MostTries; left > 1; left--)
            try
            {
                change();
                return;
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(20);
            }
        change();
    }
}
