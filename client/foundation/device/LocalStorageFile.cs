namespace Corvane;

/// <summary>The file behind <see cref="LocalStorage"/>: one BSON document with an element for each record. It lives as long as the app, through all restarts of the game.</summary>
sealed class LocalStorageFile : Component
{
    /// <summary>Records are decoded when somebody asks for them: only then is their type known.</summary>
    public Dictionary<string, AnyObjectWrapper> Records { get; } = Read(LocalStorage.Filename);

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

    public void Save() => SafeFile.Write(LocalStorage.Filename, stream => Serialization.SerializeToStream(stream, Records), flush: true);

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

    static Dictionary<string, AnyObjectWrapper> Read(string path)
    {
        try
        {
            if (File.Exists(path))
                return Serialization.Deserialize<Dictionary<string, AnyObjectWrapper>>(File.ReadAllBytes(path).ToByteBuffer()) ?? [];
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
        }
        return [];
    }
}
