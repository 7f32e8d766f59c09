namespace Corvane;

/// <summary>The stored form of a whole profile, or a patch with only the modules that have changed.</summary>
public sealed class ProfileData
{
    public string? Id;
    public string? Hash;

    /// <summary>The version of the shared logic that the backend uses for this profile. Null in a game without a backend.</summary>
    public StringVersion? Version;

    public bool IsCheater;

    /// <summary>
    /// The BSON documents of the modules, by the names of their classes. Code that creates an instance must set this
    /// field.
    /// </summary>
    public OrderedDictionary<string, byte[]>? Data;

    /// <summary>The document of a module, or null if there is none.</summary>
    public byte[]? this[string name]
    {
        get => Data!.TryGetValue(name, out var document) ? document : null;
        set => Data![name] = value!;
    }
}
