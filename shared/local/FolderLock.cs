namespace Corvane;

/// <summary>Keeps other processes from working in a folder until it is disposed or the process ends, however it ends.</summary>
public sealed class FolderLock : IDisposable
{
    readonly string _folder;
    FileStream _file;

    /// <exception cref="FolderInUseException">Another process works there.</exception>
    public FolderLock(string folder)
    {
        _folder = folder;
        _file = Take();
    }

    string FilePath => Path.Combine(_folder, "lock");

    /// <summary>Players may delete the folder under the running game. Then there is a new one from now on, and nobody else may work there either.</summary>
    public void Renew()
    {
        if (File.Exists(FilePath))
            return;
        _file.Dispose();
        _file = Take();
    }

    public void Dispose() => _file.Dispose();

    FileStream Take()
    {
        LocalFile.MakeFolder(_folder);
        try
        {
            // Never deleted: on Linux, whoever still has the deleted file open would hold a lock that nobody else sees.
            return new(FilePath, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException exception) when (IsInUse(exception))
        {
            throw new FolderInUseException(_folder, exception);
        }
    }

    /// <summary>A folder that can't be written fails otherwise.</summary>
    static bool IsInUse(IOException exception)
    {
        const int windows = unchecked((int)0x80070020), linux = 11, mac = 35;
        return exception.HResult == (OperatingSystem.IsWindows() ? windows : OperatingSystem.IsMacOS() ? mac : linux);
    }
}
