using SkiaSharp;

namespace Engine;

/// <summary>A picture file gives a texture and, of the same name, a sprite that shows all of it.</summary>
sealed class PictureFormat(string ending) : AssetFormat(ending, typeof(Bitmap), typeof(Sprite))
{
    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream)
    {
        using var data = SKData.Create(stream);
        var bitmap = Decode(data, file.Name);
        return [bitmap, new Sprite(bitmap) { Name = file.Name }];
    }

    public static Bitmap Decode(byte[] file, string name)
    {
        using var data = SKData.CreateCopy(file);
        return Decode(data, name);
    }

    static Bitmap Decode(SKData file, string name)
    {
        using var codec = SKCodec.Create(file) ?? throw new InvalidDataException("This is no picture.");
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        byte[] rows = new byte[info.BytesSize];
        unsafe
        {
            fixed (byte* first = rows)
                if (codec.GetPixels(info, (nint)first) is not SKCodecResult.Success and var result)
                    throw new InvalidDataException($"The picture can't be decoded: {result}.");
        }
        Flip(rows, info.RowBytes);
        return new(info.Width, info.Height, rows) { Name = name };
    }

    /// <summary>Files begin at the top, textures at the bottom.</summary>
    static void Flip(Span<byte> rows, int length)
    {
        Span<byte> kept = new byte[length];
        for (int top = 0, bottom = rows.Length - length; top < bottom; top += length, bottom -= length)
        {
            rows.Slice(top, length).CopyTo(kept);
            rows.Slice(bottom, length).CopyTo(rows[top..]);
            kept.CopyTo(rows[bottom..]);
        }
    }
}
