using SkiaSharp;

namespace Engine;

/// <summary>Decodes picture files into pixels for textures: red, green, blue and alpha, with the bottom row first.</summary>
static class PictureDecoder
{
    public static SKSizeI ReadSize(byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = Open(data);
        return codec.Info.Size;
    }

    public static SKBitmap Decode(byte[] file, SKAlphaType alpha)
    {
        using var data = SKData.CreateCopy(file);
        return Decode(data, alpha);
    }

    /// <summary>Decodes a picture file. The pixels are in native memory, which is freed as soon as the result is disposed.</summary>
    public static SKBitmap Decode(SKData file, SKAlphaType alpha)
    {
        using var codec = Open(file);
        var picture = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, alpha));
        if (codec.GetPixels(picture.Info, picture.GetPixels()) is not SKCodecResult.Success and var result)
        {
            picture.Dispose();
            throw new InvalidDataException($"The picture can't be decoded: {result}.");
        }
        Flip(picture.GetPixelSpan(), picture.RowBytes);
        return picture;
    }

    static SKCodec Open(SKData file) => SKCodec.Create(file) ?? throw new InvalidDataException("The file isn't a picture, or its format isn't supported.");

    /// <summary>Reverses the order of the rows, since picture files start with the top row and textures with the bottom row.</summary>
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
