namespace Corvane;

/// <summary>Paths and folders for the files of the local server and its services.</summary>
static class LocalFile
{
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
        // Creates each folder on its own. Otherwise, missing folders above this one would be open to other users.
        if (Path.GetDirectoryName(folder) is { } above)
            MakeFolder(above);
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }
}
