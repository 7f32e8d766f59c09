using HarfBuzzSharp;
using SkiaSharp;

namespace Engine;

/// <summary>A font from a file, and where to look for characters that it lacks.</summary>
public sealed class FontFace : Asset
{
    readonly SKData _data;
    readonly Blob _blob;
    readonly Face _face;

    /// <summary>Opening a large font takes some hundredths of a second: do it on a worker, while loading.</summary>
    /// <param name="file">A TrueType or OpenType file.</param>
    /// <param name="index">Which face, in files that hold several.</param>
    /// <param name="name">For messages.</param>
    public FontFace(Stream file, int index = 0, string name = "")
    {
        Name = name;
        _data = NativeFile.Read(file);
        Typeface = SKTypeface.FromData(_data, index) ?? throw new InvalidDataException($"{name} is no font.");
        _blob = new Blob(_data.Data, (int)_data.Size, MemoryMode.ReadOnly);
        _face = new Face(_blob, index);
        Shaper = new Font(_face);
        UnitsPerEm = _face.UnitsPerEm;
        Shaper.SetScale(UnitsPerEm, UnitsPerEm);
        Shaper.SetFunctionsOpenType();
        using var font = new SKFont(Typeface, 1);
        CapHeight = font.Metrics.CapHeight is > 0 and var height ? height : .7f;
    }

    /// <summary>Asked in turn for characters that this face lacks.</summary>
    public IReadOnlyList<FontFace> Fallbacks { get; set; } = [];

    /// <summary>For text in <c>&lt;b&gt;</c>. Null: this face, made thicker.</summary>
    public FontFace? Bold { get; set; }

    /// <summary>Face of labels that name none.</summary>
    public static FontFace Default { get; set; } = null!;

    internal SKTypeface Typeface { get; }

    /// <summary>The whole file.</summary>
    internal nint Data => _data.Data;

    internal int DataSize => (int)_data.Size;

    internal Font Shaper { get; }

    internal int UnitsPerEm { get; }

    /// <summary>Of capital letters, for a font of size 1.</summary>
    internal float CapHeight { get; }

    /// <summary>Which face draws the character: the first one that has it. Null when none does.</summary>
    internal FontFace? For(int character)
    {
        if (Has(character))
            return this;
        foreach (var fallback in Fallbacks)
            if (fallback.Has(character))
                return fallback;
        return null;
    }

    internal bool Has(int character) => Shaper.TryGetGlyph((uint)character, out _);

    protected override void OnDispose()
    {
        Shaper.Dispose();
        _face.Dispose();
        _blob.Dispose();
        Typeface.Dispose();
        _data.Dispose();
        // Glyphs that SkiaSharp remembers hold the whole file.
        SKGraphics.PurgeFontCache();
    }
}
