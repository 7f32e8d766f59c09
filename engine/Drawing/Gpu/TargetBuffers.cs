using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The framebuffers of a <see cref="RenderTarget"/>, through which it is drawn: either directly into its texture, or with antialiasing.</summary>
/// <remarks>
/// With antialiasing, the picture is drawn into a <see cref="SmoothBuffer"/>. It is copied into the texture only when the texture is needed, because
/// several draws can follow one another. Until then, the texture contains the previous picture.
/// </remarks>
sealed class TargetBuffers : IDisposable
{
    readonly RenderTarget _target;

    /// <summary>The framebuffer for drawing directly into the texture.</summary>
    readonly GpuObject _plain;

    /// <summary>The buffer for drawing with antialiasing, or null until it is first needed.</summary>
    SmoothBuffer? _smooth;

    /// <summary>Whether the newest picture is in <see cref="_smooth"/> and not in the texture.</summary>
    bool _smoothIsNewer;

    /// <summary>Creates the plain framebuffer, and clears the texture.</summary>
    public TargetBuffers(GpuDevice device, RenderTarget target)
    {
        Device = device;
        _target = target;
        _plain = new(device, GpuKind.Framebuffer);
        uint color = target.Prepare(device), depth = target.Depth?.Prepare(device) ?? 0;
        device.UseFramebuffer(_plain.Id, target.Width, target.Height);
        Attach(FramebufferAttachment.ColorAttachment0, color);
        Attach(FramebufferAttachment.DepthAttachment, depth);
        device.Clear(Color.Clear, depth: target.Depth != null);

        void Attach(FramebufferAttachment attachment, uint texture) =>
            device.Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, attachment, TextureTarget.Texture2D, texture, 0);
    }

    /// <summary>The OpenGL context to which the framebuffers belong. They can't be used with another one.</summary>
    public GpuDevice Device { get; }

    /// <summary>The buffers that a copy of the picture includes: always the colours, and the depths if the target has them.</summary>
    ClearBufferMask Contents =>
        _target.Depth == null ? ClearBufferMask.ColorBufferBit : ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit;

    /// <summary>Makes the following draws go directly into the texture, over the current picture.</summary>
    public void UsePlain()
    {
        UpdateTexture();
        Device.UseFramebuffer(_plain.Id, _target.Width, _target.Height);
    }

    /// <summary>Makes the following draws go into the buffer with antialiasing.</summary>
    /// <param name="keeper">Copies the current picture there, if it is in the texture. Null if the caller clears the target.</param>
    public void UseSmooth(PicturePainter? keeper)
    {
        _smooth ??= new(Device, _target.Width, _target.Height, _target.GpuFormat);
        Device.UseFramebuffer(_smooth.Framebuffer, _target.Width, _target.Height);
        if (!_smoothIsNewer)
            keeper?.Copy(_target, _target.Size);
        // Not earlier: the keeper reads the texture, which would otherwise be overwritten first.
        _smoothIsNewer = true;
    }

    /// <summary>Copies the newest picture into the texture, unless it is already there. Must be called before the texture is read.</summary>
    public void UpdateTexture()
    {
        if (!_smoothIsNewer)
            return;
        _smoothIsNewer = false;
        Device.CopyFramebuffer(_smooth!.Framebuffer, _target.Size, _plain.Id, _target.Size, Contents);
    }

    /// <summary>Copies the picture into the texture of another target. If both targets have depths, they are copied, too.</summary>
    public void CopyTo(TargetBuffers other)
    {
        UsePlain();
        other.UsePlain();
        Device.CopyFramebuffer(_plain.Id, _target.Size, other._plain.Id, other._target.Size, Contents);
    }

    /// <summary>Copies the picture into the window, scaled to the window's size.</summary>
    public void CopyToWindow((int Width, int Height) window)
    {
        UsePlain();
        Device.CopyFramebuffer(_plain.Id, _target.Size, 0, window, ClearBufferMask.ColorBufferBit);
    }

    public void Dispose()
    {
        _plain.Dispose();
        _smooth?.Dispose();
    }
}
