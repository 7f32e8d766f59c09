using System.Text;

namespace Corvane;

/// <summary>How the in-process server and its services keep their files.</summary>
static class LocalFile
{
    static readonly int MostTries = OperatingSystem.IsWindows() ? 25 : 1;

    /// <summary>
    /// The file of a player or an event. Ids can come from outside, and one with a path in it could name any file of
    /// the device.
    /// </summary>
    public static string GetPath(string folder, string? id, string extension)
    {
        if (string.IsNullOrEmpty(id) || !id.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_'))
            throw new ArgumentException("An id that names a file may hold only letters, digits, '-' and '_'", nameof(id));
        return Path.Combine(folder, id + extension);
    }

    /// <summary>Makes a folder that is missing: players may delete it under the running game. Other users of the machine can't look into it.</summary>
    public static void MakeFolder(string folder)
    {
        if (Directory.Exists(folder))
            return;
        if (Path.GetDirectoryName(folder) is { } above)
            MakeFolder(above);
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    /// <summary>Where the next version of a file can be written until it is whole: beside it.</summary>
    public static string GetDraft(string path)
    {
        MakeFolder(Path.GetDirectoryName(path)!);
        return path + ".new";
    }

    /// <summary>
    /// Writes beside the old file and puts the new one in its place only when it is whole and on the disk: whatever
    /// happens meanwhile, one of the two remains.
    /// </summary>
    public static void Write(string path, string text)
    {
        string draft = GetDraft(path);
        using (var stream = File.Create(draft))
        {
            stream.Write(Encoding.UTF8.GetBytes(text));
            stream.Flush(flushToDisk: true);
        }
        Insist(() => File.Move(draft, path, overwrite: true));
    }

    /// <summary>
    /// For whatever replaces, moves or deletes a file. On Windows, scanners and backups look into each new one for a
    /// moment, and all this fails meanwhile.
    /// </summary>
    public static void Insist(Action change, int? tries = null)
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
