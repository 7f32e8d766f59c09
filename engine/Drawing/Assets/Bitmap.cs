using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

public sealed class Bitmap : Texture
{
    readonly byte[] _pixels;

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

    /// <summary>As given to the constructor.</summary>
    public ReadOnlySpan<byte> Pixels => _pixels;

    public Color this[int x, int y]
    {
        get
        {
            var pixel = _pixels.AsSpan((y * Width + x) * 4, 4);
            return new(pixel[0] / 255f, pixel[1] / 255f, pixel[2] / 255f, pixel[3] / 255f);
        }
    }

    public byte[] EncodePng() => Encode(SKEncodedImageFormat.Png, 100);
    public byte[] EncodeJpeg(int quality = 85) => Encode(SKEncodedImageFormat.Jpeg, quality);

    private protected override void Fill(GL gl)
    {
        var pixels = _pixels;
        if (!IsData)
            Engine.Pixels.Multiply(_pixels, pixels = new byte[_pixels.Length]);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)Width, (uint)Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, (ReadOnlySpan<byte>)pixels);
        SetFilters(gl, IsData ? TextureMinFilter.Linear : TextureMinFilter.LinearMipmapLinear, Repeats ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge);
        if (!IsData)
            gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    byte[] Encode(SKEncodedImageFormat format, int quality)
    {
        using var picture = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var rows = picture.GetPixelSpan();
        for (int y = 0; y < Height; y++)
            _pixels.AsSpan(y * Width * 4, Width * 4).CopyTo(rows[((Height - 1 - y) * Width * 4)..]);
        using var data = picture.Encode(format, quality);
        return data.ToArray();
    }
}
