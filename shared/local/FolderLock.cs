namespace Corvane;

/// <summary>Keeps other processes from working in a folder.</summary>
public static class FolderLock
{
    /// <summary>Holds until the result is disposed or the process ends, however it ends.</summary>
    public static IDisposable Take(string folder)
    {
        Directory.CreateDirectory(folder);
        string path = Path.Combine(folder, "lock");
        try
        {
            // Never deleted: on Linux, whoever still has the deleted file open would hold a lock that nobody else sees.
            return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException exception) when (IsInUse(exception))
        {
            throw new FolderInUseException(folder, exception);
        }
    }

    /// <summary>A folder that can't be written fails otherwise.</summary>
    static bool IsInUse(IOException exception)
    {
        const int windows = unchecked((int)0x80070020), linux = 11, mac = 35;
        return exception.HResult == (OperatingSystem.IsWindows() ? windows : OperatingSystem.IsMacOS() ? mac : linux);
    }
}
