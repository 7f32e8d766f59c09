namespace Engine;

/// <summary>Writes files so that a crash or a full disk leaves the old one whole.</summary>
public static class SafeFile
{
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
        File.Move(beside, path, overwrite: true);
    }
}
