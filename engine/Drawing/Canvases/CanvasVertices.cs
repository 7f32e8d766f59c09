using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The triangles of a <see cref="CanvasContent"/> on the GPU. They are uploaded again only after the content has been refilled.</summary>
sealed class CanvasVertices : IDisposable
{
    readonly GpuObject _buffer;
    int _version = -1;

    public CanvasVertices(GpuDevice device)
    {
        Device = device;
        _buffer = new(device, GpuKind.Buffer);
        Array = new(device, _buffer);
    }

    public GpuDevice Device { get; }
    public FlatVertexArray Array { get; }

    public void Update(CanvasContent content)
    {
        if (_version == content.Version)
            return;
        _version = content.Version;
        Device.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer.Id);
        Device.Gl.BufferData(BufferTargetARB.ArrayBuffer, content.Vertices, BufferUsageARB.DynamicDraw);
    }

    public void Dispose()
    {
        Array.Dispose();
        _buffer.Dispose();
    }
}
