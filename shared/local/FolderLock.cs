using Microsoft.Win32.SafeHandles;

namespace Corvane;

/// <summary>Prevents other processes from using a folder, until the lock is disposed or the process ends.</summary>
public sealed class FolderLock : IDisposable
{
    /// <summary>The modification time of each lock file. It lies far in the future, so that <see cref="IsHeld"/> can recognize a copy of the file.</summary>
    /// <remarks>
    /// On disks without creation times, .NET returns the file's mtime or ctime instead, whichever is older. <see cref="IsHeld"/> needs the
    /// ctime, because a copy can have the same mtime.
    /// </remarks>
    static readonly DateTime ModificationTime = new(2100, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    readonly string _folder;
    SafeFileHandle _file;

    /// <summary>Locks the folder.</summary>
    /// <exception cref="FolderInUseException">Another process uses the folder.</exception>
    public FolderLock(string folder)
    {
        _folder = folder;
        _file = OpenLockFile();
    }

    string FilePath => Path.Combine(_folder, "lock");

    /// <summary>Whether the file that this instance has locked is still the one in the folder.</summary>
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
                // The open file may have become unusable, for example because its disk was disconnected. The folder must then be locked again.
                return false;
            }
        }
    }

    /// <summary>Locks the folder again if the lock file is gone, for example because the player has deleted the folder.</summary>
    /// <exception cref="FolderInUseException">Another process already uses the folder.</exception>
    public void Renew()
    {
        if (IsHeld)
            return;
        _file.Dispose();
        _file = OpenLockFile();
    }

    public void Dispose() => _file.Dispose();

    SafeFileHandle OpenLockFile()
    {
        LocalFile.MakeFolder(_folder);
        try
        {
            // Never delete the file: on Linux, a process could keep its lock on the deleted file, while another one locks a new file.
            var file = File.OpenHandle(FilePath, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            SetModificationTime(file);
            return file;
        }
        catch (IOException exception) when (IsInUse(exception))
        {
            throw new FolderInUseException(_folder, exception);
        }
    }

    static void SetModificationTime(SafeFileHandle file)
    {
        try
        {
            File.SetLastWriteTimeUtc(file, ModificationTime);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // The file belongs to another user. The current user can lock it, but not change its times.
        }
    }

    /// <summary>Returns whether the error means that another process has locked the file.</summary>
    static bool IsInUse(IOException exception)
    {
        const int windows = unchecked((int)0x80070020), linux = 11, mac = 35;
        return exception.HResult == (OperatingSystem.IsWindows() ? windows : OperatingSystem.IsMacOS() ? mac : linux);
    }
}
