/*
 * Creates a framebuffer with a multisampled colour and depth renderbuffer, both allocated and
 * attached in the constructor. Size and format are fixed from then on, so another size needs a new
 * instance.
 */
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The buffer with several samples per pixel that a <see cref="RenderTarget"/> is drawn into for antialiasing.</summary>
sealed class SmoothBuffer : IDisposable
{
    /// <summary>The number of samples per pixel, if the graphics driver allows that many.</summary>
    const int Samples = 4;

    readonly GpuObject _framebuffer, _color, _depth;

    public SmoothBuffer(GpuDevice device, int width, int height, InternalFormat format)
    {
        _framebuffer = new(device, GpuKind.Framebuffer);
        _color = new(device, GpuKind.Renderbuffer);
        _depth = new(device, GpuKind.Renderbuffer);
        // Both attachments share this count, because a framebuffer with differing sample counts is
        // incomplete. If the driver allows only 2, both get 2.
        uint samples = (uint)Math.Min(Samples, device.Gl.GetInteger(GLEnum.MaxSamples));
        // Must come before Attach, which attaches to the framebuffer in use.
        device.UseFramebuffer(_framebuffer.Id, width, height);
        Attach(_color, FramebufferAttachment.ColorAttachment0, format);
        Attach(_depth, FramebufferAttachment.DepthAttachment, InternalFormat.DepthComponent24);

        void Attach(GpuObject buffer, FramebufferAttachment attachment, InternalFormat format)
        {
            // The storage call below acts on the bound renderbuffer, not on an id.
            device.Gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer.Id);
            device.Gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, samples, format, (uint)width, (uint)height);
            device.Gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, attachment, RenderbufferTarget.Renderbuffer, buffer.Id);
        }
    }

    public uint Framebuffer => _framebuffer.Id;

    public void Dispose()
    {
        _framebuffer.Dispose();
        _color.Dispose();
        _depth.Dispose();
    }
}
