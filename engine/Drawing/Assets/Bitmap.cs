using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>A picture whose pixels stay as they were given.</summary>
public sealed class Bitmap : Texture
{
    /// <summary>Bytes up to which a picture stays in main memory after the GPU got it. Atlases take many megabytes, and hardly anyone reads them.</summary>
    const int SmallSize = 1 << 20;

    byte[]? _pixels;

    /// <summary>Four bytes per pixel, straight alpha, bottom row first.</summary>
    public Bitmap(int width, int height, ReadOnlySpan<byte> rgba) : base(width, height)
    {
        if (rgba.Length != width * height * 4)
            throw new ArgumentException($"{width} x {height} pixels take {width * height * 4} bytes, not {rgba.Length}.");
        _pixels = rgba.ToArray();
    }

    public static Bitmap White { get; } = new(1, 1, [255, 255, 255, 255]) { Name = "White" };

    /// <summary>Goes on from the other side where a shader asks beyond the edge. Else the edge goes on.</summary>
    public bool Repeats { get; init; }

    /// <summary>The bytes are numbers for a shader, not a picture: they arrive as they are, alpha included.</summary>
    public bool IsData { get; init; }

    /// <summary>As given to the constructor. Slow for a large picture that was drawn: it comes back from the GPU, where half-transparent pixels lose precision.</summary>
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

    /// <summary>Much smaller for views of a world, and not quite exact.</summary>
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
