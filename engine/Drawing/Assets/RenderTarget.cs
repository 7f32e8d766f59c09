using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A texture that cameras and effects can draw into.</summary>
public sealed class RenderTarget : Texture
{
    readonly DepthTexture? _depth;

    /// <summary>What is needed for drawing into the texture. Null until something is first drawn.</summary>
    TargetBuffers? _buffers;

    public RenderTarget(int width, int height, TargetFormat format = TargetFormat.ColorDepth) : base(width, height)
    {
        Format = format;
        _depth = format == TargetFormat.ColorDepth ? new DepthTexture(width, height, this) : null;
    }

    /// <summary>A texture with the depth of each pixel, from 0 (near) to 1 (far). Null if the format has no depth.</summary>
    public Texture? Depth => _depth;

    internal (int Width, int Height) Size => (Width, Height);
    internal TargetFormat Format { get; }

    /// <summary>The format of the texture's pixels on the GPU.</summary>
    internal InternalFormat GpuFormat => Format switch
    {
        TargetFormat.Gray => InternalFormat.R8,
        TargetFormat.Float => InternalFormat.R32f,
        _ => InternalFormat.Rgba8,
    };

    /// <summary>The pool that takes the target back when it is disposed, or null.</summary>
    internal TargetPool? Pool { get; init; }

    /// <summary>Returns the pixels as a bitmap. This waits for the GPU, so use it for screenshots and previews but not in every frame.</summary>
    public Bitmap Read()
    {
        var pixels = new byte[Width * Height * 4];
        if (App.Graphics.Device is not { } device)
            return new Bitmap(Width, Height, pixels);
        UsePlain(device);
        device.Gl.ReadPixels(0, 0, (uint)Width, (uint)Height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels.AsSpan());
        // On the GPU, colours are multiplied by their opacity. Bitmaps contain plain colours.
        Pixels.Divide(pixels);
        return new Bitmap(Width, Height, pixels) { Name = Name };
    }

    /// <summary>Creates mipmaps, so that a finished picture looks right when it is drawn much smaller.</summary>
    /// <remarks>If the picture changes later, the mipmaps still show the old one.</remarks>
    public void CreateMipmaps()
    {
        if (App.Graphics.Device is not { } device)
            return;
        device.EditTexture(Prepare(device));
        SetFilters(device.Gl, TextureMinFilter.LinearMipmapLinear, TextureWrapMode.ClampToEdge);
        device.Gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    /// <summary>Makes the following draws go directly into the texture, without antialiasing.</summary>
    internal void UsePlain(GpuDevice device) => BuffersOn(device).UsePlain();

    /// <summary>Makes the following draws go into the target with antialiasing.</summary>
    /// <param name="device">The OpenGL context.</param>
    /// <param name="keeper">Copies the current picture, over which the draws go. Null if the caller clears the target.</param>
    internal void UseSmooth(GpuDevice device, PicturePainter? keeper = null) => BuffersOn(device).UseSmooth(keeper);

    /// <summary>Copies the picture into the window, scaled to the window's size.</summary>
    internal void Present(GpuDevice device, (int Width, int Height) window) => BuffersOn(device).CopyToWindow(window);

    /// <summary>Copies the picture into another target of the same size. If both targets have a depth buffer, it is copied, too.</summary>
    internal void CopyTo(RenderTarget other, GpuDevice device) => BuffersOn(device).CopyTo(other.BuffersOn(device));

    internal override uint Prepare(GpuDevice device)
    {
        uint id = base.Prepare(device);
        if (_buffers?.Device == device)
            _buffers.UpdateTexture();
        return id;
    }

    private protected override unsafe void Fill(GL gl)
    {
        var (layout, type) = Format switch
        {
            TargetFormat.Gray => (PixelFormat.Red, PixelType.UnsignedByte),
            TargetFormat.Float => (PixelFormat.Red, PixelType.Float),
            _ => (PixelFormat.Rgba, PixelType.UnsignedByte),
        };
        gl.TexImage2D(TextureTarget.Texture2D, 0, GpuFormat, (uint)Width, (uint)Height, 0, layout, type, null);
        SetFilters(gl, TextureMinFilter.Linear, TextureWrapMode.ClampToEdge);
    }

    /// <summary>Returns the buffers for drawing. Creates them first if there are none yet, or only those of an OpenGL context that was closed.</summary>
    TargetBuffers BuffersOn(GpuDevice device)
    {
        if (_buffers?.Device != device)
            _buffers = new(device, this);
        return _buffers;
    }

    // A target from a pool keeps its GPU memory when it is disposed. The pool calls Revive when it lends the target again, or Free when nobody needs it.

    protected override void OnDispose()
    {
        if (Pool?.TakeBack(this) != true)
            Free();
    }

    internal new void Revive() => base.Revive();

    /// <summary>Frees the GPU memory.</summary>
    internal void Free()
    {
        base.OnDispose();
        _depth?.Dispose();
        _buffers?.Dispose();
    }
}
