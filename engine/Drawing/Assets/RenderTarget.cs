using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A texture that cameras and effects can draw into.</summary>
public sealed class RenderTarget : Texture
{
    readonly TargetFormat _format;
    readonly DepthTexture? _depth;
    GpuObject? _framebuffer;

    /// <summary>The buffer for drawing with antialiasing, or null until it is first needed.</summary>
    SmoothBuffer? _smooth;

    /// <summary>Whether the newest picture is still in <see cref="_smooth"/>. It must be copied into the texture before the texture is read.</summary>
    bool _smoothIsNewer;

    public RenderTarget(int width, int height, TargetFormat format = TargetFormat.ColorDepth) : base(width, height)
    {
        _format = format;
        _depth = format == TargetFormat.ColorDepth ? new DepthTexture(width, height, this) : null;
    }

    /// <summary>A texture with the depth of each pixel, from 0 (near) to 1 (far). Null if the format has no depth.</summary>
    public Texture? Depth => _depth;

    /// <summary>Returns the pixels as a bitmap. This waits for the GPU, so use it for screenshots and previews but not in every frame.</summary>
    public Bitmap Read()
    {
        var device = App.Graphics.Device;
        if (device == null)
            return new Bitmap(Width, Height, new byte[Width * Height * 4]);
        var pixels = new byte[Width * Height * 4];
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

    internal (int Width, int Height) Size => (Width, Height);
    internal TargetFormat Format => _format;

    /// <summary>The pool that takes the target back when it is disposed, or null.</summary>
    internal TargetPool? Pool { get; init; }

    internal override uint Prepare(GpuDevice device)
    {
        uint id = base.Prepare(device);
        if (_smoothIsNewer)
            Resolve(device);
        return id;
    }

    /// <summary>Makes the following draws go directly into the texture, without antialiasing.</summary>
    internal void UsePlain(GpuDevice device)
    {
        uint id = Prepare(device);
        if (_framebuffer?.Device != device)
        {
            _framebuffer = new(device, GpuKind.Framebuffer);
            uint depth = _depth?.Prepare(device) ?? 0;
            device.UseFramebuffer(_framebuffer.Id, Width, Height);
            Attach(device.Gl, FramebufferAttachment.ColorAttachment0, id);
            Attach(device.Gl, FramebufferAttachment.DepthAttachment, depth);
            device.Clear(Color.Clear, depth: _depth != null);
        }
        device.UseFramebuffer(_framebuffer.Id, Width, Height);
    }

    /// <summary>Makes the following draws go into the target with antialiasing.</summary>
    /// <param name="device">The OpenGL context.</param>
    /// <param name="keeper">Copies the current picture, over which the draws go. Null if the caller clears the target.</param>
    internal void UseSmooth(GpuDevice device, PicturePainter? keeper = null)
    {
        if (_framebuffer?.Device != device)
        {
            UsePlain(device);
            _smooth = null;
        }
        _smooth ??= new(device, Width, Height, InternalFormatOf(_format));
        device.UseFramebuffer(_smooth.Framebuffer, Width, Height);
        if (!_smoothIsNewer)
            keeper?.Copy(this, Size);
        _smoothIsNewer = true;
    }

    /// <summary>Copies the picture into the window, scaled to the window's size.</summary>
    internal void Present(GpuDevice device, (int Width, int Height) window)
    {
        UsePlain(device);
        device.CopyFramebuffer(_framebuffer!.Id, Size, 0, window, ClearBufferMask.ColorBufferBit);
    }

    /// <summary>Copies the picture into another target of the same size. If both targets have a depth buffer, it is copied, too.</summary>
    internal void CopyTo(RenderTarget other, GpuDevice device)
    {
        UsePlain(device);
        other.UsePlain(device);
        device.CopyFramebuffer(_framebuffer!.Id, Size, other._framebuffer!.Id, other.Size, Contents);
    }

    private protected override unsafe void Fill(GL gl)
    {
        var (layout, type) = _format switch
        {
            TargetFormat.Gray => (PixelFormat.Red, PixelType.UnsignedByte),
            TargetFormat.Float => (PixelFormat.Red, PixelType.Float),
            _ => (PixelFormat.Rgba, PixelType.UnsignedByte),
        };
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormatOf(_format), (uint)Width, (uint)Height, 0, layout, type, null);
        SetFilters(gl, TextureMinFilter.Linear, TextureWrapMode.ClampToEdge);
    }

    /// <summary>Copies the antialiased picture into the texture.</summary>
    void Resolve(GpuDevice device)
    {
        _smoothIsNewer = false;
        device.CopyFramebuffer(_smooth!.Framebuffer, Size, _framebuffer!.Id, Size, Contents);
    }

    /// <summary>The buffers that a copy of the target includes: always the colours, and the depths if it has them.</summary>
    ClearBufferMask Contents => _depth == null ? ClearBufferMask.ColorBufferBit : ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit;

    static InternalFormat InternalFormatOf(TargetFormat format) => format switch
    {
        TargetFormat.Gray => InternalFormat.R8,
        TargetFormat.Float => InternalFormat.R32f,
        _ => InternalFormat.Rgba8,
    };

    static void Attach(GL gl, FramebufferAttachment attachment, uint texture) =>
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, attachment, TextureTarget.Texture2D, texture, 0);

    // Disposing a target that came from a pool doesn't free it, but returns it to the pool.

    protected override void OnDispose()
    {
        if (Pool?.TakeBack(this) != true)
            Free();
    }

    /// <summary>Frees the GPU memory.</summary>
    internal void Free()
    {
        base.OnDispose();
        _depth?.Dispose();
        _framebuffer?.Dispose();
        _smooth?.Dispose();
    }

    /// <summary>Makes the target usable again after it was disposed. Called by the pool, which has kept the GPU memory.</summary>
    internal new void Revive() => base.Revive();
}
