namespace Corvane;

/// <summary>The file behind <see cref="LocalStorage"/>: one BSON document with an element for each record. It lives as long as the app, through all restarts of the game.</summary>
sealed class LocalStorageFile : Component
{
    /// <summary>Records are decoded when somebody asks for them: only then is their type known.</summary>
    public Dictionary<string, AnyObjectWrapper> Records { get; } = TryRead(LocalStorage.Filename) ?? TryRead(CopyFilename) ?? [];

    /// <summary>Used when a disk has damaged the file itself.</summary>
    static string CopyFilename => LocalStorage.Filename + ".copy";

    public T Get<T>(string key) where T : class, new()
    {
        try
        {
            if (Records.TryGetValue(key, out var record) && record.Get<T>() is { } value)
            {
                // The wrapper is a copy, and only this one has decoded it.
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

    /// <summary>On a full disk the records live on here, and the next save tries again: whoever saves in the middle of a purchase must get to its end.</summary>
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
            Log.Warning($"The device's records can't be saved: {failure.Message}");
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

    /// <summary>Null when there is no such file, or when it can't be read.</summary>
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
