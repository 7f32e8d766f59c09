using System.Text;

namespace Corvane;

/// <summary>File operations for the local server and its services.</summary>
static class LocalFile
{
    static readonly int MaxAttempts = OperatingSystem.IsWindows() ? 25 : 1;

    /// <summary>Returns the path of a player's or an event's file.</summary>
    /// <remarks>
    /// Throws if the id contains anything but letters, digits, "-" and "_". Ids can come from requests, and could otherwise
    /// lead to any file of the device.
    /// </remarks>
    public static string GetPath(string folder, string? id, string extension)
    {
        if (string.IsNullOrEmpty(id) || !id.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_'))
            throw new ArgumentException($"The id '{id}' can't be a file name: only letters, digits, '-' and '_' are allowed", nameof(id));
        return Path.Combine(folder, id + extension);
    }

    /// <summary>Creates a folder if it is missing. On Linux and macOS, only the current user can open it.</summary>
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

    /// <summary>Returns the path of the temporary file that will replace the given file. Creates the folder if it is missing.</summary>
    public static string GetDraftPath(string path)
    {
        MakeFolder(Path.GetDirectoryName(path)!);
        return path + ".new";
    }

    /// <summary>
    /// Writes a text file. The new file replaces the old one only after it was flushed to the disk, so that one of them
    /// always survives.
    /// </summary>
    public static void Write(string path, string text)
    {
        string draft = GetDraftPath(path);
        using (var stream = File.Create(draft))
        {
            stream.Write(Encoding.UTF8.GetBytes(text));
            stream.Flush(flushToDisk: true);
        }
        Retry(() => File.Move(draft, path, overwrite: true));
    }

    /// <summary>
    /// Runs an operation on a file, and tries again if that fails. On Windows, virus scanners and backups briefly lock new
    /// files.
    /// </summary>
    /// <param name="change">The operation.</param>
    /// <param name="attempts">The maximum number of attempts, or null for <see cref="MaxAttempts"/>.</param>
    public static void Retry(Action change, int? attempts = null)
    {
        for (int left = attempts ?? MaxAttempts; left > 1; left--)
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
