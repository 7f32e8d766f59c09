using HarfBuzzSharp;
using SkiaSharp;

namespace Engine;

/// <summary>A font that was loaded from a file, with other fonts to use for characters that it lacks.</summary>
public sealed class FontFace : Asset
{
    readonly SKData _data;
    readonly Blob _blob;
    readonly Face _face;

    /// <summary>Loads a font. Large ones take some hundredths of a second, so load them on a worker thread.</summary>
    /// <param name="file">A TrueType or OpenType file.</param>
    /// <param name="index">The index of the font in files that contain several.</param>
    /// <param name="name">The name of the asset, also used in error messages.</param>
    public FontFace(Stream file, int index = 0, string name = "")
    {
        Name = name;
        _data = NativeFile.Read(file);
        Typeface = SKTypeface.FromData(_data, index) ?? throw new InvalidDataException($"'{name}' isn't a font file.");
        _blob = new Blob(_data.Data, (int)_data.Size, MemoryMode.ReadOnly);
        _face = new Face(_blob, index);
        Shaper = new Font(_face);
        UnitsPerEm = _face.UnitsPerEm;
        Shaper.SetScale(UnitsPerEm, UnitsPerEm);
        Shaper.SetFunctionsOpenType();
        using var font = new SKFont(Typeface, 1);
        CapHeight = font.Metrics.CapHeight is > 0 and var height ? height : .7f;
    }

    /// <summary>The fonts to use for characters that this one lacks. The first one that has the character is chosen.</summary>
    public IReadOnlyList<FontFace> Fallbacks { get; set; } = [];

    /// <summary>The font for bold text. If null, letters of this font are made thicker.</summary>
    public FontFace? Bold { get; set; }

    /// <summary>The font of all labels that don't set their own.</summary>
    public static FontFace Default { get; set; } = null!;

    internal SKTypeface Typeface { get; }

    /// <summary>The address of the whole font file in memory.</summary>
    internal nint Data => _data.Data;

    internal int DataSize => (int)_data.Size;

    internal Font Shaper { get; }

    internal int UnitsPerEm { get; }

    /// <summary>The height of capital letters at a font size of 1.</summary>
    internal float CapHeight { get; }

    /// <summary>Returns the font that has a character: this one or the first of its <see cref="Fallbacks"/>. Null if none has it.</summary>
    internal FontFace? FontWith(int character)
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
        // Skia's cached glyphs would keep the whole file in memory, so they are deleted.
        SKGraphics.PurgeFontCache();
    }
}
