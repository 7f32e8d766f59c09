using System.Collections.Concurrent;
using Engine.Formats;

namespace Engine;

/// <summary>A font file gives a face that carries its fallbacks.</summary>
sealed class FontFormat() : AssetFormat(FontFile.Ending, typeof(FontFace))
{
    // The East Asian faces are large and the same for all fonts.
    readonly ConcurrentDictionary<(AssetPack, string), Lazy<FontFace>> _faces = [];

    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream)
    {
        var names = FontFile.Read(stream);
        if (names.Count == 0)
            throw new InvalidDataException("It names no face.");
        var face = Open(file, names[0]);
        face.Name = file.Name;
        face.Fallbacks = [.. names.Skip(1).AsParallel().AsOrdered().Select(name => Fallback(file, name)).OfType<FontFace>()];
        return [face, .. face.Fallbacks];
    }

    /// <summary>Null when its file is missing or damaged: that costs only the script that it is for.</summary>
    FontFace? Fallback(AssetFile file, string name)
    {
        try
        {
            return Shared(file, name);
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException)
        {
            Log.Warning($"{file.Path} goes without the face '{name}': {exception.Message}");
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
        using var stream = file.Pack.Source.Open(file.Beside(name + FontFile.FaceEnding));
        return new FontFace(stream, name: name);
    }
}
