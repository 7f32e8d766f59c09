namespace Engine;

/// <summary>A small file with a copy, which is read if the file is missing, damaged or locked for too long.</summary>
/// <remarks>Saving never waits for locked files on the main thread while the app runs. Reading does, because the app needs the content to start.</remarks>
public sealed class CopiedFile(string path)
{
    /// <summary>The last save. Each save waits for the one before it, so that an older content never replaces a newer one.</summary>
    Task<bool> _lastSave = Task.FromResult(true);

    /// <summary>The content of the last call of <see cref="Save(byte[])"/>.</summary>
    volatile byte[] _newest = [];

    string CopyPath => path + ".copy";

    /// <summary>Whether the copy contains what was saved last. If a save was interrupted, the copy is older than the file.</summary>
    bool IsCopyCurrent => File.GetLastWriteTimeUtc(CopyPath) >= File.GetLastWriteTimeUtc(path);

    /// <summary>Reads the file or its copy. Waits if another program has locked them.</summary>
    /// <param name="parse">Converts the content. Throws if it is damaged.</param>
    /// <param name="isOutdated">Whether the file itself is missing or damaged, so that it should be saved again.</param>
    /// <returns>The content, or null if neither the file nor its copy can be read.</returns>
    /// <exception cref="UnauthorizedAccessException">
    /// The file may be undamaged, but it is still locked or access to it is denied, and the copy can't replace it.
    /// </exception>
    public T? Read<T>(Func<byte[], T> parse, out bool isOutdated) where T : class
    {
        T? content;
        try
        {
            content = TryRead(path, parse);
        }
        // An older copy isn't used, because the next save would then replace the newer values in the file.
        catch (FileInUseException) when (IsCopyCurrent)
        {
            // The file may be undamaged and has the same content.
            isOutdated = false;
            Log.Warning($"{Path.GetFileName(path)} stays locked, so its copy is read.");
            if (TryRead(CopyPath, parse) is { } copy)
                return copy;
            throw;
        }
        isOutdated = content == null;
        return content ?? TryRead(CopyPath, parse);
    }

    /// <summary>Saves the file and its copy at once. If another program has locked one of them, continues in the background.</summary>
    /// <param name="content">The content. The array must not be changed afterwards, because it may be written later.</param>
    /// <returns>
    /// False if the file couldn't be saved, for example because the disk is full. The reason is logged. If a newer call replaces this one before
    /// the file is free, the result is true, and the newer call returns whether its own content was saved.
    /// </returns>
    public Task<bool> Save(byte[] content)
    {
        _newest = content;
        _lastSave = SaveAfter(_lastSave, content);
        return _lastSave;
    }

    /// <summary>Blocks the thread until everything is saved, but no longer than <see cref="SafeFile.MaxWait"/>. Call this only when the app ends.</summary>
    public void Finish() => Task.WaitAny([_lastSave], SafeFile.MaxWait);

    /// <remarks>Nothing in this method continues on the main thread, because <see cref="Finish"/> may be blocking it.</remarks>
    async Task<bool> SaveAfter(Task<bool> before, byte[] content)
    {
        try
        {
            // Until the first await, this still runs on the caller's thread, so it must not wait for locked files.
            bool isSaved = before.IsCompleted && TryWriteAtOnce(content);
            if (!isSaved)
            {
                await before.ConfigureAwait(false);
                // If there is newer content, the next save writes that instead.
                if (content == _newest)
                    await Task.Run(() => Write(content)).ConfigureAwait(false);
            }
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{Path.GetFileName(path)} can't be saved: {failure.Message}");
            return false;
        }
    }

    /// <summary>Writes both files without waiting. Returns false if one of them is locked. Then both must be written again later.</summary>
    bool TryWriteAtOnce(byte[] content)
    {
        try
        {
            Write(content, TimeSpan.Zero);
            return true;
        }
        catch (FileInUseException)
        {
            return false;
        }
    }

    void Write(byte[] content, TimeSpan? maxWait = null)
    {
        // The file is flushed, so that a power cut can't damage it together with its copy.
        SafeFile.Write(path, stream => stream.Write(content), flush: true, maxWait: maxWait);
        SafeFile.Write(CopyPath, stream => stream.Write(content), maxWait: maxWait);
    }

    static T? TryRead<T>(string path, Func<byte[], T> parse) where T : class
    {
        try
        {
            return File.Exists(path) ? parse(SafeFile.WhenFree(() => File.ReadAllBytes(path))) : null;
        }
        // A locked file isn't damaged: FileInUseException derives from UnauthorizedAccessException.
        catch (Exception damage) when (damage is not UnauthorizedAccessException)
        {
            Log.Warning($"{Path.GetFileName(path)} can't be read: {damage.Message}");
            return null;
        }
    }
}
