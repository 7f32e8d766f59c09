using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>One page of a sprite atlas. A worker thread decodes the page when it is first drawn. Until this is done, the page is transparent.</summary>
/// <remarks>Decoded pages take many megabytes, and some are never drawn.</remarks>
sealed class AtlasPicture : Texture
{
    readonly byte[] _file;
    Task<SKBitmap>? _decoding;

    /// <param name="file">The content of a picture file.</param>
    /// <param name="size">The picture's size in pixels.</param>
    AtlasPicture(byte[] file, SKSizeI size) : base(size.Width, size.Height) => _file = file;

    public static AtlasPicture Open(byte[] file, string name) => new(file, PictureDecoder.ReadSize(file)) { Name = name };

    internal override uint Prepare(GpuDevice device)
    {
        uint id = base.Prepare(device);
        if (_decoding is { IsCompleted: true } decoded)
        {
            _decoding = null;
            device.EditTexture(id);
            Upload(device.Gl, decoded);
        }
        return id;
    }

    private protected override void Fill(GL gl)
    {
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, 1, 1, 0, PixelFormat.Rgba, PixelType.UnsignedByte, (ReadOnlySpan<byte>)[0, 0, 0, 0]);
        SetFilters(gl, TextureMinFilter.LinearMipmapLinear, TextureWrapMode.ClampToEdge);
        _decoding = Task.Run(() => PictureDecoder.Decode(_file, SKAlphaType.Premul));
    }

    void Upload(GL gl, Task<SKBitmap> decoded)
    {
        if (decoded.Exception is { } failure)
        {
            Log.Error($"The picture {Name} can't be decoded: {failure.InnerException!.Message}");
            return;
        }
        using var picture = decoded.GetAwaiter().GetResult();
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)Width, (uint)Height, 0,
            PixelFormat.Rgba, PixelType.UnsignedByte, (ReadOnlySpan<byte>)picture.GetPixelSpan());
        gl.GenerateMipmap(TextureTarget.Texture2D);
    }
}
