using Microsoft.Win32.SafeHandles;

namespace Corvane;

/// <summary>Keeps other processes from working in a folder until it is disposed or the process ends, however it ends.</summary>
public sealed class FolderLock : IDisposable
{
    /// <summary>Where a file has no time of its creation, the older of its two others stands for it. A copy has that of its last change from the original, so this is always the later one.</summary>
    static readonly DateTime LastChange = new(2100, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    readonly string _folder;
    SafeFileHandle _file;

    /// <exception cref="FolderInUseException">Another process works there.</exception>
    public FolderLock(string folder)
    {
        _folder = folder;
        _file = Take();
    }

    string FilePath => Path.Combine(_folder, "lock");

    /// <summary>The lock file that lies in the folder is the one that is held.</summary>
    bool IsHeld
    {
        get
        {
            try
            {
                return !_file.IsClosed && File.GetCreationTimeUtc(FilePath) == File.GetCreationTimeUtc(_file);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // A disk that went away may have taken the open file with it.
                return false;
            }
        }
    }

    /// <summary>
    /// Players may delete the folder under the running game, or its disk may be away for a while. Whatever lies in its
    /// place from now on, nobody else may work there either.
    /// </summary>
    /// <exception cref="FolderInUseException">Somebody already does.</exception>
    public void Renew()
    {
        if (IsHeld)
            return;
        _file.Dispose();
        _file = Take();
    }

    public void Dispose() => _file.Dispose();

    SafeFileHandle Take()
    {
        LocalFile.MakeFolder(_folder);
        try
        {
            // Never deleted: on Linux, whoever still has the deleted file open would hold a lock that nobody else sees.
            var file = File.OpenHandle(FilePath, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            TellFromCopies(file);
            return file;
        }
        catch (IOException exception) when (IsInUse(exception))
        {
            throw new FolderInUseException(_folder, exception);
        }
    }

    static void TellFromCopies(SafeFileHandle file)
    {
        try
        {
            File.SetLastWriteTimeUtc(file, LastChange);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // It belongs to another user, who lets this one write.
        }
    }

    /// <summary>A folder that can't be written fails otherwise.</summary>
    static bool IsInUse(IOException exception)
    {
        const int windows = unchecked((int)0x80070020), linux = 11, mac = 35;
        return exception.HResult == (OperatingSystem.IsWindows() ? windows : OperatingSystem.IsMacOS() ? mac : linux);
    }
}
