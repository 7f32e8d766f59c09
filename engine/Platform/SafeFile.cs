namespace Engine;

/// <summary>Writes files so that a crash or a full disk leaves the old one whole.</summary>
public static class SafeFile
{
    static readonly int MostTries = OperatingSystem.IsWindows() ? 25 : 1;

    /// <param name="path">The file.</param>
    /// <param name="write">Gives it its content.</param>
    /// <param name="flush">Waits some milliseconds for the disk, so that a power cut leaves the old one or the new one whole, too.</param>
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

    /// <summary>Puts a finished file in the place of another one.</summary>
    public static void Move(string from, string to) => Insist(() => File.Move(from, to, overwrite: true));

    public static void Delete(string path) => Insist(() => File.Delete(path));

    /// <summary>On Windows, scanners and backups look into each new file for a moment, and nobody can replace or delete it meanwhile.</summary>
    internal static void Insist(Action change, int? tries = null)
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
