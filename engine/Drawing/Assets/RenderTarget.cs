using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A texture that cameras draw into.</summary>
public sealed class RenderTarget : Texture
{
    readonly TargetFormat _format;
    readonly DepthTexture? _depth;
    GpuObject? _framebuffer;
    SmoothBuffer? _smooth;

    /// <summary>The picture is in the smooth buffer and must be brought into the texture before anyone reads it.</summary>
    bool _smoothIsNewer;

    public RenderTarget(int width, int height, TargetFormat format = TargetFormat.ColorDepth) : base(width, height)
    {
        _format = format;
        _depth = format == TargetFormat.ColorDepth ? new DepthTexture(width, height, this) : null;
    }

    /// <summary>For shaders: 0 is near, 1 far. Null when the format has no depth.</summary>
    public Texture? Depth => _depth;

    /// <summary>Waits for the GPU: for screenshots and previews, not for every frame.</summary>
    public Bitmap Read()
    {
        var device = App.Graphics.Device;
        if (device == null)
            return new Bitmap(Width, Height, new byte[Width * Height * 4]);
        var pixels = new byte[Width * Height * 4];
        UsePlain(device);
        device.Gl.ReadPixels(0, 0, (uint)Width, (uint)Height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels.AsSpan());
        Pixels.Divide(pixels);
        return new Bitmap(Width, Height, pixels) { Name = Name };
    }

    /// <summary>Lets a finished picture look right where it is drawn much smaller than it is. What is drawn into it later isn't seen there.</summary>
    public void MakeSmallerCopies()
    {
        if (App.Graphics.Device is not { } device)
            return;
        device.EditTexture(Prepare(device));
        SetFilters(device.Gl, TextureMinFilter.LinearMipmapLinear, TextureWrapMode.ClampToEdge);
        device.Gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    internal (int Width, int Height) Size => (Width, Height);
    internal TargetFormat Format => _format;

    /// <summary>Who gets it back when it is disposed.</summary>
    internal TargetPool? Pool { get; init; }

    internal new void Revive() => base.Revive();

    internal override uint Prepare(GpuDevice device)
    {
        uint id = base.Prepare(device);
        if (_smoothIsNewer)
            Resolve(device);
        return id;
    }

    /// <summary>Makes draws go into the texture itself.</summary>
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

    /// <summary>Makes draws go into the smooth buffer. False when the texture has a newer picture: bring that over, then call <see cref="MarkSmooth"/>.</summary>
    internal bool UseSmooth(GpuDevice device)
    {
        if (_framebuffer?.Device != device)
        {
            UsePlain(device);
            _smooth = null;
        }
        _smooth ??= new(device, Width, Height, InternalFormatOf(_format));
        device.UseFramebuffer(_smooth.Framebuffer, Width, Height);
        return _smoothIsNewer;
    }

    internal void MarkSmooth() => _smoothIsNewer = true;

    /// <summary>Shows the picture in the window.</summary>
    internal void Present(GpuDevice device, (int Width, int Height) window)
    {
        UsePlain(device);
        device.CopyFramebuffer(_framebuffer!.Id, Size, 0, window, ClearBufferMask.ColorBufferBit);
    }

    /// <summary>Copies the picture and, where both have one, the depth. The sizes must be equal.</summary>
    internal void CopyTo(RenderTarget other, GpuDevice device)
    {
        UsePlain(device);
        other.UsePlain(device);
        device.CopyFramebuffer(_framebuffer!.Id, Size, other._framebuffer!.Id, other.Size, Contents);
    }

    /// <summary>What there is to copy.</summary>
    ClearBufferMask Contents => _depth == null ? ClearBufferMask.ColorBufferBit : ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit;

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

    protected override void OnDispose()
    {
        if (Pool?.TakeBack(this) != true)
            Free();
    }

    /// <summary>Frees the GPU's memory; a disposed target may be in a pool.</summary>
    internal void Free()
    {
        base.OnDispose();
        _depth?.Dispose();
        _framebuffer?.Dispose();
        _smooth?.Dispose();
    }

    void Resolve(GpuDevice device)
    {
        _smoothIsNewer = false;
        device.CopyFramebuffer(_smooth!.Framebuffer, Size, _framebuffer!.Id, Size, Contents);
    }

    static InternalFormat InternalFormatOf(TargetFormat format) => format switch
    {
        TargetFormat.Gray => InternalFormat.R8,
        TargetFormat.Float => InternalFormat.R32f,
        _ => InternalFormat.Rgba8,
    };

    static void Attach(GL gl, FramebufferAttachment place, uint texture) =>
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, place, TextureTarget.Texture2D, texture, 0);
}
