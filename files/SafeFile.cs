using System.Diagnostics;

namespace Files;

/// <summary>Opens and changes the files of the player and of the game. Waits for files that another program has locked.</summary>
/// <remarks>
/// On Windows, virus scanners, backups and cloud folders briefly lock files, mostly new ones. All methods block the thread while they
/// wait, so don't call them on the main thread while the game is played.
/// </remarks>
public static class SafeFile
{
    const int RetryInterval = 20; // Milliseconds

    /// <summary>The maximum time to wait for a locked file, unless the caller gives another one. Tests shorten it.</summary>
    public static TimeSpan MaxWait { get; set; } = TimeSpan.FromSeconds(10);

    /// <summary>Runs an operation on a file. If another program has locked the file, repeats the operation until it succeeds.</summary>
    /// <param name="use">The operation, such as opening, moving or deleting a file.</param>
    /// <param name="maxWait">The maximum time to wait, or null for <see cref="MaxWait"/>.</param>
    /// <exception cref="FileInUseException">The file is still locked after that time.</exception>
    public static T WhenFree<T>(Func<T> use, TimeSpan? maxWait = null)
    {
        long start = Stopwatch.GetTimestamp();
        while (true)
            try
            {
                return use();
            }
            catch (Exception failure) when (MeansLocked(failure))
            {
                if (Stopwatch.GetElapsedTime(start) < (maxWait ?? MaxWait))
                    Thread.Sleep(RetryInterval);
                else
                    throw new FileInUseException(failure);
            }
    }

    /// <inheritdoc cref="WhenFree{T}"/>
    public static void WhenFree(Action use, TimeSpan? maxWait = null) => WhenFree(() =>
    {
        use();
        return true;
    }, maxWait);

    /// <summary>Writes a new file, and replaces the old one when the new one is complete. A crash or a full disk leaves the old one as it is.</summary>
    /// <remarks>Only one thread may write a file at a time, because all of them would use the same draft.</remarks>
    /// <param name="path">The path of the file.</param>
    /// <param name="write">Writes the content to a stream.</param>
    /// <param name="flush">Whether to wait until the disk has stored the file, which takes some milliseconds. Then even a power cut can't damage it.</param>
    /// <param name="keepTo">The path to which the old file is moved, or null to delete it.</param>
    /// <param name="maxWait">The maximum time to wait for each locked file, or null for <see cref="MaxWait"/>.</param>
    public static void Write(string path, Action<Stream> write, bool flush = false, string? keepTo = null, TimeSpan? maxWait = null)
    {
        string draft = path + ".new";
        using (var stream = WhenFree(() => File.Create(draft), maxWait))
        {
            write(stream);
            stream.Flush(flush);
        }
        WhenFree(() =>
        {
            // Check again at each attempt, because a failed attempt may already have moved the old file.
            if (keepTo != null && File.Exists(path))
                File.Replace(draft, path, keepTo);
            else
                File.Move(draft, path, overwrite: true);
        }, maxWait);
    }

    /// <summary>Moves a file. An existing file at the new path is replaced.</summary>
    public static void Move(string from, string to) => WhenFree(() => File.Move(from, to, overwrite: true));

    public static void Delete(string path) => WhenFree(() => File.Delete(path));

    /// <summary>Returns whether an exception can mean that another program has locked a file.</summary>
    static bool MeansLocked(Exception failure)
    {
        // The error EAGAIN, which .NET reports for a locked file.
        const int mac = 35, linux = 11;
        if (!OperatingSystem.IsWindows())
            return failure is IOException && failure.HResult == (OperatingSystem.IsMacOS() ? mac : linux);
        // Windows reports denied access if a moved file would replace one that is open elsewhere.
        const int sharingViolation = 32, lockViolation = 33, userMappedFile = 1224;
        const int unableToRemoveReplaced = 1175, unableToMoveReplacement = 1176, unableToMoveReplacement2 = 1177;
        return failure is UnauthorizedAccessException || failure is IOException && (failure.HResult & 0xFFFF) is sharingViolation or lockViolation
            or userMappedFile or unableToRemoveReplaced or unableToMoveReplacement or unableToMoveReplacement2;
    }
}
