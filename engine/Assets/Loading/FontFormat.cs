using System.Collections.Concurrent;
using Engine.Formats;

namespace Engine;

/// <summary>Loads the first font that a font file lists. The others become its fallbacks.</summary>
sealed class FontFormat() : AssetFormat(FontFile.Ending, typeof(FontFace))
{
    // Fallback fonts that are already loaded. All fonts share them, because those for East Asian scripts are large.
    readonly ConcurrentDictionary<(AssetPack, string), Lazy<FontFace>> _faces = [];

    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream)
    {
        var names = FontFile.Read(stream);
        if (names.Count == 0)
            throw new InvalidDataException("The file names no typeface.");
        var face = Open(file, names[0]);
        face.Name = file.Name;
        face.Fallbacks = [.. names.Skip(1).AsParallel().AsOrdered().Select(name => Fallback(file, name)).OfType<FontFace>()];
        return [face, .. face.Fallbacks];
    }

    /// <summary>Returns a fallback font. Returns null if its file is missing or damaged; then only the characters of its script are missing.</summary>
    FontFace? Fallback(AssetFile file, string name)
    {
        try
        {
            return Shared(file, name);
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException)
        {
            Log.Warning($"{file.Path} is used without the typeface '{name}', which can't be loaded: {exception.Message}");
            return null;
        }
    }

    FontFace Shared(AssetFile file, string name)
    {
        var key = (file.Pack, name);
        var face = _faces.GetOrAdd(key, _ => new(() => Open(file, name)));
        return face.Value.IsDestroyed ? (_faces[key] = new(() => Open(file, name))).Value : face.Value;
    }

    static FontFace Open(AssetFile file, string name)
    {
        using var stream = file.Pack.Source.Open(file.GetSiblingPath(name + FontFile.FaceEnding));
        return new FontFace(stream, name: name);
    }
}
