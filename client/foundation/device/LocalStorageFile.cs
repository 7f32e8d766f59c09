namespace Corvane;

/// <summary>Reads and writes the file of <see cref="LocalStorage"/>: a BSON document with one element for each object. Exists as long as the app.</summary>
sealed class LocalStorageFile : Component
{
    /// <summary>The stored objects by their keys. They are decoded on first access, because their types aren't known before.</summary>
    public Dictionary<string, AnyObjectWrapper> Records { get; } = TryRead(LocalStorage.Filename) ?? TryRead(CopyFilename) ?? [];

    /// <summary>The path of the copy that is read if the file itself is missing or damaged.</summary>
    static string CopyFilename => LocalStorage.Filename + ".copy";

    public T Get<T>(string key) where T : class, new()
    {
        try
        {
            if (Records.TryGetValue(key, out var record) && record.Get<T>() is { } value)
            {
                // The wrapper is a struct, and only this copy contains the decoded object. Store it, so that further calls return the same object.
                Records[key] = record;
                return value;
            }
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
        var created = new T();
        Records[key] = new(created);
        return created;
    }

    /// <summary>Writes the file. Errors, such as a full disk, are only logged, so that the caller can continue. The next save tries again.</summary>
    public void Save()
    {
        void Write(Stream stream) => Serialization.SerializeToStream(stream, Records);
        try
        {
            SafeFile.Write(LocalStorage.Filename, Write, flush: true);
            SafeFile.Write(CopyFilename, Write);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{LocalStorage.Filename} can't be saved: {failure.Message}");
        }
    }

    protected override void OnCreate()
    {
        Own(App.PauseChanged.Follow(SaveOnPause));
        Own(App.Quitting.Follow(Save));
    }

    void SaveOnPause(bool paused)
    {
        if (paused)
            Save();
    }

    /// <summary>Returns the content of a file, or null if the file doesn't exist or can't be read.</summary>
    static Dictionary<string, AnyObjectWrapper>? TryRead(string path)
    {
        try
        {
            return File.Exists(path) ? Serialization.Deserialize<Dictionary<string, AnyObjectWrapper>>(File.ReadAllBytes(path).ToByteBuffer()) : null;
        }
        catch (Exception failure)
        {
            Log.Warning($"{path} can't be read: {failure.Message}");
            return null;
        }
    }
}
