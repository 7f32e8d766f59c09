namespace Corvane;

/// <summary>Reads and writes the file of <see cref="LocalStorage"/>: a BSON document with one element for each object. Exists as long as the app.</summary>
sealed class LocalStorageFile : Component
{
    readonly CopiedFile _file = new(LocalStorage.Filename);

    public LocalStorageFile() => Records = _file.Read(Parse, out _) ?? [];

    /// <summary>The stored objects by their keys. They are decoded on first access, because their types aren't known before.</summary>
    public Dictionary<string, AnyObjectWrapper> Records { get; }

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

    /// <summary>Writes the file. Errors, such as a full disk, are only logged. The next save tries again.</summary>
    public void Save()
    {
        using var content = new MemoryStream();
        Serialization.SerializeToStream(content, Records);
        _file.Save(content.ToArray());
    }

    protected override void OnCreate()
    {
        Own(App.PauseChanged.Follow(SaveOnPause));
        Own(App.Quitting.Follow(SaveAtEnd));
    }

    void SaveOnPause(bool paused)
    {
        if (paused)
            Save();
    }

    void SaveAtEnd()
    {
        Save();
        _file.Finish();
    }

    static Dictionary<string, AnyObjectWrapper> Parse(byte[] content) =>
        Serialization.Deserialize<Dictionary<string, AnyObjectWrapper>>(content.ToByteBuffer())!;
}
