/*
 * Records the vertex layout once, so that drawing only has to select the vertex array. The buffer
 * belongs to the caller and isn't freed here.
 */
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Describes the layout of a buffer of <see cref="CanvasVertex"/> to the GPU, and draws triangles from that buffer.</summary>
sealed unsafe class FlatVertexArray : IDisposable
{
    readonly GpuDevice _device;
    readonly GpuObject _vertexArray;

    public FlatVertexArray(GpuDevice device, GpuObject buffer)
    {
        _device = device;
        _vertexArray = new(device, GpuKind.VertexArray);
        device.UseVertexArray(_vertexArray.Id);
        // Must come before the calls of Describe, because each attribute remembers the buffer that
        // is bound at that moment.
        device.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer.Id);
        // The offsets follow the fields of CanvasVertex: 3 floats end at byte 12, 2 more at byte
        // 20. Colour bytes are normalized, so 255 becomes 1.
        Describe(VertexSlots.Position, 3, VertexAttribPointerType.Float, false, 0);
        Describe(VertexSlots.UV, 2, VertexAttribPointerType.Float, false, 12);
        Describe(VertexSlots.Color, 4, VertexAttribPointerType.UnsignedByte, true, 20);
    }

    public void Draw(int first, int count)
    {
        _device.UseVertexArray(_vertexArray.Id);
        _device.DrawVertices(first, count);
    }

    public void Dispose() => _vertexArray.Dispose();

    void Describe(uint slot, int size, VertexAttribPointerType type, bool normalized, int offset)
    {
        _device.Gl.EnableVertexAttribArray(slot);
        _device.Gl.VertexAttribPointer(slot, size, type, normalized, (uint)sizeof(CanvasVertex), (void*)offset);
    }
}
