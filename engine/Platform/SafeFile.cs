namespace Engine;

/// <summary>Writes files so that a crash or a full disk leaves the old one whole.</summary>
public static class SafeFile
{
    public static void Write(string path, Action<Stream> write)
    {
        string beside = path + ".new";
        using (var stream = File.Create(beside))
            write(stream);
        File.Move(beside, path, overwrite: true);
    }
}
