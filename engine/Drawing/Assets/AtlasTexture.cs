using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A texture that is filled piece by piece at run time, for example with the glyphs of a font.</summary>
/// <remarks>The texture has no mipmaps, so draw its parts at about their original size.</remarks>
/// <param name="width">The width in pixels.</param>
/// <param name="height">The height in pixels.</param>
/// <param name="alphaOnly">Whether each pixel has only one byte, the alpha of a white pixel. Otherwise it has four, as in <see cref="Bitmap"/>.</param>
sealed class AtlasTexture(int width, int height, bool alphaOnly) : Texture(width, height)
{
    readonly byte[] _pixels = new byte[width * height * (alphaOnly ? 1 : 4)];
    int _changedFrom = height, _changedTo;

    /// <summary>Copies pixels into a rectangle of the texture, the bottom row first. The GPU gets all changes together at the next draw.</summary>
    public void Write(int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        int size = alphaOnly ? 1 : 4;
        for (int row = 0; row < height; row++)
        {
            var from = pixels.Slice(row * width * size, width * size);
            var to = _pixels.AsSpan(((y + row) * Width + x) * size, width * size);
            if (alphaOnly)
                from.CopyTo(to);
            else
                Pixels.Multiply(from, to);
        }
        _changedFrom = Math.Min(_changedFrom, y);
        _changedTo = Math.Max(_changedTo, y + height);
    }

    internal override uint Prepare(GpuDevice device)
    {
        uint id = base.Prepare(device);
        if (_changedFrom < _changedTo)
        {
            device.EditTexture(id);
            var rows = _pixels.AsSpan(_changedFrom * Width * (alphaOnly ? 1 : 4), (_changedTo - _changedFrom) * Width * (alphaOnly ? 1 : 4));
            device.Gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, _changedFrom, (uint)Width, (uint)(_changedTo - _changedFrom),
                Format, PixelType.UnsignedByte, (ReadOnlySpan<byte>)rows);
            (_changedFrom, _changedTo) = (Height, 0);
        }
        return id;
    }

    PixelFormat Format => alphaOnly ? PixelFormat.Red : PixelFormat.Rgba;

    private protected override void Fill(GL gl)
    {
        var format = alphaOnly ? InternalFormat.R8 : InternalFormat.Rgba8;
        gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)Width, (uint)Height, 0, Format, PixelType.UnsignedByte, (ReadOnlySpan<byte>)_pixels);
        (_changedFrom, _changedTo) = (Height, 0);
        SetFilters(gl, TextureMinFilter.Linear, TextureWrapMode.ClampToEdge);
        if (!alphaOnly)
            return;
        // The texture stores only the alpha, in its red channel. Shaders see this value in all four channels, as white multiplied by the alpha.
        ReadOnlySpan<int> red = [(int)GLEnum.Red, (int)GLEnum.Red, (int)GLEnum.Red, (int)GLEnum.Red];
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureSwizzleRgba, red);
    }
}
