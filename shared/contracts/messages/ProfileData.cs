namespace Corvane;

/// <summary>A whole profile in its stored form, or a patch with the modules that changed.</summary>
public sealed class ProfileData
{
    public string? Id;
    public string? Hash;

    /// <summary>The shared-logic package that wrote the profile.</summary>
    public StringVersion? Version;

    public bool IsCheater;

    /// <summary>The BSON documents of the modules by the names of their classes. Whoever makes a profile assigns the map.</summary>
    public OrderedDictionary<string, byte[]>? Data;

    /// <summary>The document of a module; none when there is none.</summary>
    public byte[]? this[string name]
    {
        get => Data!.TryGetValue(name, out var document) ? document : null;
        set => Data![name] = value!;
    }
}
