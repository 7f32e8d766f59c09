using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>A texture whose pixels are set once, when it is created.</summary>
public sealed class Bitmap : Texture
{
    /// <summary>The largest size in bytes at which a bitmap keeps its pixels in main memory after their upload to the GPU.</summary>
    /// <remarks>Larger pictures would take many megabytes there, and their pixels are rarely read.</remarks>
    const int SmallSize = 1 << 20;

    byte[]? _pixels;

    /// <summary>Creates a bitmap from four bytes per pixel: red, green, blue and alpha. The bottom row comes first.</summary>
    /// <remarks>The colours must not be multiplied by their alpha.</remarks>
    public Bitmap(int width, int height, ReadOnlySpan<byte> rgba) : base(width, height)
    {
        if (rgba.Length != width * height * 4)
            throw new ArgumentException($"{width} x {height} pixels take {width * height * 4} bytes, not {rgba.Length}.");
        _pixels = rgba.ToArray();
    }

    public static Bitmap White { get; } = new(1, 1, [255, 255, 255, 255]) { Name = "White" };

    /// <summary>Whether the picture repeats beyond its edges when a shader reads there. Otherwise the pixels of the edge continue.</summary>
    public bool Repeats { get; init; }

    /// <summary>Whether the bytes are numbers for a shader instead of colours. If so, the shader gets them unchanged, and the texture has no mipmaps.</summary>
    public bool IsData { get; init; }

    /// <summary>The bytes that the constructor received: red, green, blue and alpha of each pixel, the bottom row first.</summary>
    /// <remarks>Reading them is slow if a large bitmap has been drawn: they come back from the GPU, and half-transparent pixels lose precision.</remarks>
    public ReadOnlySpan<byte> Pixels => _pixels ??= ReadBack();

    public Color this[int x, int y]
    {
        get
        {
            var pixel = Pixels.Slice((y * Width + x) * 4, 4);
            return new(pixel[0] / 255f, pixel[1] / 255f, pixel[2] / 255f, pixel[3] / 255f);
        }
    }

    public byte[] EncodePng() => Encode(SKEncodedImageFormat.Png, 100);

    /// <summary>Returns the picture as a JPEG file, which is much smaller than a PNG file but loses some detail.</summary>
    public byte[] EncodeJpeg() => Encode(SKEncodedImageFormat.Jpeg, 80);

    private protected override void Fill(GL gl)
    {
        var own = Pixels;
        var pixels = own;
        if (!IsData)
        {
            var multiplied = new byte[own.Length];
            Engine.Pixels.Multiply(own, multiplied);
            pixels = multiplied;
        }
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)Width, (uint)Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        SetFilters(gl, IsData ? TextureMinFilter.Linear : TextureMinFilter.LinearMipmapLinear, Repeats ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge);
        if (!IsData)
            gl.GenerateMipmap(TextureTarget.Texture2D);
        if (own.Length > SmallSize)
            _pixels = null;
    }

    byte[] Encode(SKEncodedImageFormat format, int quality)
    {
        using var picture = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var rows = picture.GetPixelSpan();
        for (int y = 0; y < Height; y++)
            Pixels.Slice(y * Width * 4, Width * 4).CopyTo(rows[((Height - 1 - y) * Width * 4)..]);
        using var data = picture.Encode(format, quality);
        return data.ToArray();
    }

    byte[] ReadBack()
    {
        var pixels = ReadFromGpu(Width * Height * 4);
        if (!IsData)
            Engine.Pixels.Divide(pixels);
        return pixels;
    }
}
