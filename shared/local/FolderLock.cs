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

    /// <summary>How long to wait if the file is locked. It could be a virus scanner, but a player who starts the game twice shouldn't wait long.</summary>
    public static readonly TimeSpan MaxWait = TimeSpan.FromSeconds(1);

    readonly string _folder;
    readonly TimeSpan _maxWait;
    SafeFileHandle _file;

    /// <summary>Locks the folder.</summary>
    /// <param name="folder">The path of the folder.</param>
    /// <param name="maxWait">The maximum time to wait for another process, or null for <see cref="MaxWait"/>.</param>
    /// <exception cref="FolderInUseException">Another process uses the folder.</exception>
    public FolderLock(string folder, TimeSpan? maxWait = null)
    {
        _folder = folder;
        _maxWait = maxWait ?? MaxWait;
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
            var file = SafeFile.WhenFree(() => File.OpenHandle(FilePath, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None), _maxWait);
            SetModificationTime(file);
            return file;
        }
        // If access to the file is denied, no other game is running.
        catch (FileInUseException exception) when (exception.InnerException is IOException)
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
}
