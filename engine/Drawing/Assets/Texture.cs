using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The base class of all textures: pixels on the GPU that shaders can read.</summary>
public abstract class Texture : Asset
{
    GpuObject? _gpu;

    private protected Texture(int width, int height)
    {
        if (width <= 0 || height <= 0)
            throw new ArgumentException($"A texture can't have a size of {width} x {height}.");
        (Width, Height) = (width, height);
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Returns the texture's OpenGL id for drawing. Creates the texture on the GPU first, or updates it, if necessary.</summary>
    internal virtual uint Prepare(GpuDevice device)
    {
        if (_gpu?.Device != device)
        {
            _gpu = new(device, GpuKind.Texture, $"{GetType().Name} '{Name}'");
            device.EditTexture(_gpu.Id);
            Fill(device.Gl);
        }
        return _gpu.Id;
    }

    /// <summary>Sets the size, pixels and filters of the OpenGL texture. The caller has already bound the texture.</summary>
    private protected abstract void Fill(GL gl);

    private protected byte[] ReadFromGpu(int length)
    {
        if (_gpu is not { Device.IsClosed: false } gpu)
            throw new InvalidOperationException($"The pixels of {GetType().Name} '{Name}' are gone: the app that drew it has ended.");
        var pixels = new byte[length];
        gpu.Device.EditTexture(gpu.Id);
        gpu.Device.Gl.GetTexImage(TextureTarget.Texture2D, 0, PixelFormat.Rgba, PixelType.UnsignedByte, pixels.AsSpan());
        return pixels;
    }

    private protected static void SetFilters(GL gl, TextureMinFilter shrink, TextureWrapMode edge, TextureMagFilter enlarge = TextureMagFilter.Linear)
    {
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)shrink);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)enlarge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)edge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)edge);
    }

    protected override void OnDispose() => _gpu?.Dispose();
}
