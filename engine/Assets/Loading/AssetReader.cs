namespace Engine;

/// <summary>Reads the assets of one file, or only their names. If that fails, throws an <see cref="AssetException"/>.</summary>
sealed class AssetReader(AssetFile file, AssetFormat format)
{
    /// <summary>The work that the last <see cref="ReadAsync"/> has started. It may already have ended.</summary>
    Task<IReadOnlyList<Asset>>? _reading;

    /// <inheritdoc cref="AssetFormat.NamesIn"/>
    public IEnumerable<string> ReadNames()
    {
        try
        {
            return format.NamesIn(file);
        }
        catch (Exception exception) when (exception is not AssetException)
        {
            throw Explain(exception);
        }
    }

    public async Task<IReadOnlyList<Asset>> ReadAsync()
    {
        try
        {
            _reading = format.LoadAsync(file);
            return await _reading;
        }
        catch (Exception exception) when (exception is not AssetException)
        {
            throw Explain(exception);
        }
    }

    /// <summary>Blocks the thread until the file is read. If <see cref="ReadAsync"/> is already reading it, waits for the same assets.</summary>
    public IReadOnlyList<Asset> ReadNow()
    {
        if (!format.ReadsOnWorker)
            throw new AssetException(file.Path, "files of this kind can only be loaded asynchronously.");
        try
        {
            // Waiting can't cause a deadlock, because files of this format are read without the main thread.
            return _reading is { IsCompleted: false } ? _reading.GetAwaiter().GetResult() : format.ReadNow(file);
        }
        catch (Exception exception) when (exception is not AssetException)
        {
            throw Explain(exception);
        }
    }

    AssetException Explain(Exception cause) => new(file.Path, cause.Message, cause);
}
