using Silk.NET.OpenGL;

namespace Engine;

enum GpuKind { Texture, Buffer, VertexArray, Framebuffer, Renderbuffer, Program }

/// <summary>A texture, buffer or other object on the GPU. Any thread may dispose it. If it is never disposed, it is freed after garbage collection.</summary>
sealed class GpuObject : IDisposable
{
    readonly string _owner;
    bool _freed;

    /// <param name="device">The device that holds the object.</param>
    /// <param name="kind">The kind of object to create.</param>
    /// <param name="owner">The name for the warning in the log if the object is never disposed. Null logs no warning.</param>
    public GpuObject(GpuDevice device, GpuKind kind, string? owner = null)
    {
        var gl = device.Gl;
        Device = device;
        Device.Objects++;
        Kind = kind;
        _owner = owner ?? "";
        Id = kind switch
        {
            GpuKind.Texture => gl.GenTexture(),
            GpuKind.Buffer => gl.GenBuffer(),
            GpuKind.VertexArray => gl.GenVertexArray(),
            GpuKind.Framebuffer => gl.GenFramebuffer(),
            GpuKind.Renderbuffer => gl.GenRenderbuffer(),
            _ => gl.CreateProgram(),
        };
    }

    ~GpuObject()
    {
        if (_owner != "" && !Device.IsClosed)
            Log.Warning($"{_owner} was never disposed. Its GPU memory is freed now.");
        Device.Free(this);
    }

    public GpuDevice Device { get; }
    public GpuKind Kind { get; }
    public uint Id { get; }

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        if (!_freed)
            Device.Free(this);
        _freed = true;
    }

    /// <summary>Deletes the object on the GPU. Only for the main thread.</summary>
    public void Delete(GL gl)
    {
        switch (Kind)
        {
            case GpuKind.Texture: gl.DeleteTexture(Id); break;
            case GpuKind.Buffer: gl.DeleteBuffer(Id); break;
            case GpuKind.VertexArray: gl.DeleteVertexArray(Id); break;
            case GpuKind.Framebuffer: gl.DeleteFramebuffer(Id); break;
            case GpuKind.Renderbuffer: gl.DeleteRenderbuffer(Id); break;
            case GpuKind.Program: gl.DeleteProgram(Id); break;
        }
    }
}
