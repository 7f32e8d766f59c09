/*
 * Uploads the arrays of a mesh into OpenGL buffers and draws its submeshes from them. Fill selects
 * the vertex array first, so that the attribute layouts and the index buffer set afterwards are
 * recorded in it, and Draw only has to select it again. Fill also stores the index type and the
 * range of each submesh for Draw, which draws nothing before the first Fill. Filling again
 * replaces the whole content of the buffers.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The copy of a <see cref="Mesh"/> on the GPU.</summary>
sealed unsafe class GpuMesh(GpuDevice device, string owner) : IDisposable
{
    /// <summary>
    /// Only the vertex array gets the owner's name, so a mesh that is never disposed logs one
    /// warning instead of one per buffer.
    /// </summary>
    readonly GpuObject _vertexArray = new(device, GpuKind.VertexArray, owner), _vertices = new(device, GpuKind.Buffer), _indices = new(device, GpuKind.Buffer);
    /// <summary>
    /// One buffer per texture coordinate channel, null until the channel first has usable data.
    /// </summary>
    readonly GpuObject?[] _uv = new GpuObject?[4];
    (nint Offset, int Count)[] _submeshes = [];
    DrawElementsType _indexType;

    /// <summary>The data of one vertex, except its texture coordinates. The normal has ten bits per axis, the colour eight bits per channel.</summary>
    [StructLayout(LayoutKind.Sequential)]
    readonly record struct Vertex(Vector3 Position, uint Normal, uint Color);

    public GpuDevice Device => device;

    public void Fill(in MeshContent mesh)
    {
        var gl = device.Gl;
        device.UseVertexArray(_vertexArray.Id);
        FillVertices(gl, mesh);
        // Needs an entry in mesh.UV for each of the four channels, even if its values are null.
        for (int channel = 0; channel < _uv.Length; channel++)
            FillUV(gl, channel, mesh.UV[channel], mesh.Positions.Length);
        FillIndices(gl, mesh);
    }

    public void Draw(int submesh, int instances)
    {
        // An index past the last submesh is skipped like an empty submesh, but a negative one
        // throws.
        if (submesh >= _submeshes.Length || _submeshes[submesh].Count == 0)
            return;
        device.UseVertexArray(_vertexArray.Id);
        device.DrawMesh(_submeshes[submesh].Count, _indexType, _submeshes[submesh].Offset, instances);
    }

    public void Dispose()
    {
        _vertexArray.Dispose();
        _vertices.Dispose();
        _indices.Dispose();
        foreach (var buffer in _uv)
            buffer?.Dispose();
    }

    void FillVertices(GL gl, in MeshContent mesh)
    {
        var vertices = new Vertex[mesh.Positions.Length];
        // Without normals, all vertices point up, and without colours they are white. Arrays that
        // are present need an element for each position, otherwise the indexing throws.
        for (int i = 0; i < vertices.Length; i++)
            vertices[i] = new(mesh.Positions[i], PackNormal(mesh.Normals?[i] ?? Vector3.UnitY), mesh.Colors?[i] ?? uint.MaxValue);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices.Id);
        gl.BufferData(BufferTargetARB.ArrayBuffer, (ReadOnlySpan<Vertex>)vertices, BufferUsageARB.StaticDraw);
        uint size = (uint)sizeof(Vertex);
        Describe(gl, VertexSlots.Position, 3, VertexAttribPointerType.Float, false, size, 0);
        // The packed type requires a size of 4, though only three axes are filled. The position
        // takes 12 bytes and the normal 4, which gives the offsets 12 and 16.
        Describe(gl, VertexSlots.Normal, 4, VertexAttribPointerType.Int2101010Rev, true, size, 12);
        Describe(gl, VertexSlots.Color, 4, VertexAttribPointerType.UnsignedByte, true, size, 16);
    }

    void FillUV(GL gl, int channel, (float[]? Values, int Size) uv, int vertices)
    {
        uint slot = VertexSlots.UV + (uint)channel;
        if (uv.Values == null || uv.Values.Length != vertices * uv.Size)
        {
            // An earlier Fill may have enabled the slot, which would still point to the old
            // coordinates.
            gl.DisableVertexAttribArray(slot);
            return;
        }
        var buffer = _uv[channel] ??= new(device, GpuKind.Buffer);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer.Id);
        gl.BufferData(BufferTargetARB.ArrayBuffer, (ReadOnlySpan<float>)uv.Values, BufferUsageARB.StaticDraw);
        Describe(gl, slot, uv.Size, VertexAttribPointerType.Float, false, (uint)uv.Size * sizeof(float), 0);
    }

    void FillIndices(GL gl, in MeshContent mesh)
    {
        int count = 0;
        foreach (int[] triangles in mesh.Submeshes)
            count += triangles.Length;
        // With 65535 vertices the highest index is 65534, which fits in 16 bits. One more vertex
        // switches to 32 bits.
        bool isShort = mesh.Positions.Length <= ushort.MaxValue;
        _indexType = isShort ? DrawElementsType.UnsignedShort : DrawElementsType.UnsignedInt;
        var shorts = new ushort[isShort ? count : 0];
        var ints = new int[isShort ? 0 : count];
        _submeshes = new (nint, int)[mesh.Submeshes.Count];
        int at = 0;
        for (int submesh = 0; submesh < _submeshes.Length; submesh++)
        {
            int[] triangles = mesh.Submeshes[submesh];
            // The offset is in bytes. After a submesh of 6 short indices, the next one starts at
            // 12.
            _submeshes[submesh] = (at * (isShort ? sizeof(ushort) : sizeof(int)), triangles.Length);
            for (int i = 0; i < triangles.Length; i++, at++)
                if (isShort)
                    shorts[at] = (ushort)triangles[i];
                else
                    ints[at] = triangles[i];
        }
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indices.Id);
        if (isShort)
            gl.BufferData(BufferTargetARB.ElementArrayBuffer, (ReadOnlySpan<ushort>)shorts, BufferUsageARB.StaticDraw);
        else
            gl.BufferData(BufferTargetARB.ElementArrayBuffer, (ReadOnlySpan<int>)ints, BufferUsageARB.StaticDraw);
    }

    /// <summary>
    /// The attribute reads from the buffer bound to ArrayBuffer at this moment, so callers bind
    /// theirs first.
    /// </summary>
    static void Describe(GL gl, uint slot, int size, VertexAttribPointerType type, bool normalized, uint stride, int offset)
    {
        gl.EnableVertexAttribArray(slot);
        gl.VertexAttribPointer(slot, size, type, normalized, stride, (void*)offset);
    }

    /// <summary>
    /// Scales each axis to -511..511 and keeps the low ten bits of its two's complement: 1 becomes
    /// 511, -1 becomes 513. X takes the lowest bits.
    /// </summary>
    static uint PackNormal(Vector3 normal)
    {
        return Bits(normal.X) | Bits(normal.Y) << 10 | Bits(normal.Z) << 20;

        static uint Bits(float value) => (uint)(int)MathF.Round(Math.Clamp(value, -1, 1) * 511) & 1023;
    }
}
