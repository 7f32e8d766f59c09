using System.Runtime.InteropServices;

namespace Engine.Formats;

/// <summary>Writes and reads meshes in a compact form.</summary>
/// <remarks>
/// Positions are rounded to 65,536 steps per axis, normals take two bytes, and equal vertices are stored once.
/// The vertices are stored in columns, one for each kind of value. A column contains the differences between successive values, because these compress well.
/// </remarks>
static class MeshEncoding
{
    const int Steps = ushort.MaxValue;

    /// <summary>A vertex after rounding. Two vertices with equal values are stored as one.</summary>
    readonly record struct Packed(ushort X, ushort Y, ushort Z, byte NormalU, byte NormalV, uint Color, ushort U, ushort V);

    public static void Write(BinaryWriter writer, MeshData mesh)
    {
        var (low, size) = Box(mesh.Positions);
        var (vertices, triangles) = Weld(mesh, low, size);

        writer.Write7BitEncodedInt(vertices.Count);
        writer.Write(MemoryMarshal.AsBytes<Vector3>([low, size]));
        WriteColumn(writer, vertices, v => v.X);
        WriteColumn(writer, vertices, v => v.Y);
        WriteColumn(writer, vertices, v => v.Z);
        WriteColumn(writer, vertices, v => (ushort)(v.NormalU | v.NormalV << 8));
        WriteColumn(writer, vertices, v => (ushort)v.Color);
        WriteColumn(writer, vertices, v => (ushort)(v.Color >> 16));
        writer.Write(mesh.UV != null);
        if (mesh.UV != null)
        {
            WriteColumn(writer, vertices, v => v.U);
            WriteColumn(writer, vertices, v => v.V);
        }

        // Vertices are numbered in the order of their first use. So most indices are close to the next unused one, and the difference takes only one byte.
        writer.Write7BitEncodedInt(triangles.Length);
        int next = 0;
        foreach (int index in triangles)
        {
            writer.Write7BitEncodedInt(next - index);
            if (index == next)
                next++;
        }
    }

    public static MeshData Read(BinaryReader reader)
    {
        int count = reader.Read7BitEncodedInt();
        var box = new Vector3[2];
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(box.AsSpan()));
        var (x, y, z) = (ReadColumn(reader, count), ReadColumn(reader, count), ReadColumn(reader, count));
        var (normals, red, blue) = (ReadColumn(reader, count), ReadColumn(reader, count), ReadColumn(reader, count));
        Vector2[]? uv = reader.ReadBoolean()
            ? [.. ReadColumn(reader, count).Zip(ReadColumn(reader, count), (u, v) => new Vector2(FromHalf(u), FromHalf(v)))]
            : null;

        var mesh = new MeshData(new Vector3[count], new Vector3[count], new Color[count], new int[reader.Read7BitEncodedInt()]) { UV = uv };
        for (int i = 0; i < count; i++)
        {
            mesh.Positions[i] = box[0] + box[1] * new Vector3(x[i], y[i], z[i]) / Steps;
            mesh.Normals[i] = UnpackNormal((byte)normals[i], (byte)(normals[i] >> 8));
            mesh.Colors[i] = new((red[i] & 255) / 255f, (red[i] >> 8) / 255f, (blue[i] & 255) / 255f, (blue[i] >> 8) / 255f);
        }
        int next = 0;
        for (int i = 0; i < mesh.Triangles.Length; i++)
        {
            int back = reader.Read7BitEncodedInt();
            mesh.Triangles[i] = next - back;
            if ((uint)mesh.Triangles[i] >= (uint)count)
                throw new InvalidDataException($"A triangle refers to vertex {mesh.Triangles[i]}, but the mesh has {count} vertices.");
            if (back == 0)
                next++;
        }
        return mesh;
    }

    static (Vector3 Low, Vector3 Size) Box(Vector3[] positions)
    {
        var low = new Vector3(float.MaxValue);
        var high = new Vector3(float.MinValue);
        foreach (var position in positions)
        {
            low = Vector3.Min(low, position);
            high = Vector3.Max(high, position);
        }
        return (low, Vector3.Max(high - low, new Vector3(1e-6f)));
    }

    static (List<Packed> Vertices, int[] Triangles) Weld(MeshData mesh, Vector3 low, Vector3 size)
    {
        var vertices = new List<Packed>();
        var known = new Dictionary<Packed, int>();
        var triangles = new int[mesh.Triangles.Length];
        for (int i = 0; i < triangles.Length; i++)
        {
            int from = mesh.Triangles[i];
            var position = (mesh.Positions[from] - low) / size * Steps;
            var (u, v) = PackNormal(mesh.Normals[from]);
            var texture = mesh.UV?[from] ?? default;
            var vertex = new Packed(
                Round(position.X), Round(position.Y), Round(position.Z),
                u, v, PackColor(mesh.Colors[from]), ToHalf(texture.X), ToHalf(texture.Y));
            if (!known.TryGetValue(vertex, out int index))
            {
                known[vertex] = index = vertices.Count;
                vertices.Add(vertex);
            }
            triangles[i] = index;
        }
        return (vertices, triangles);
    }

    static ushort ToHalf(float value) => BitConverter.HalfToUInt16Bits((Half)value);
    static float FromHalf(ushort bits) => (float)BitConverter.UInt16BitsToHalf(bits);

    static ushort Round(float value) => (ushort)Math.Clamp(MathF.Round(value), 0, Steps);

    static uint PackColor(Color color)
    {
        static uint Byte(float value) => (uint)Math.Clamp(MathF.Round(value * 255), 0, 255);
        return Byte(color.R) | Byte(color.G) << 8 | Byte(color.B) << 16 | Byte(color.A) << 24;
    }

    /// <summary>Stores a direction in two bytes. The sphere of all directions is folded onto a square.</summary>
    static (byte U, byte V) PackNormal(Vector3 normal)
    {
        normal /= MathF.Abs(normal.X) + MathF.Abs(normal.Y) + MathF.Abs(normal.Z);
        var flat = normal.Y >= 0 ? new Vector2(normal.X, normal.Z) : Fold(new(normal.X, normal.Z));
        static byte Byte(float value) => (byte)Math.Clamp(MathF.Round((value + 1) * 127), 0, 254);
        return (Byte(flat.X), Byte(flat.Y));
    }

    static Vector3 UnpackNormal(byte u, byte v)
    {
        var flat = new Vector2(u, v) / 127 - Vector2.One;
        float up = 1 - MathF.Abs(flat.X) - MathF.Abs(flat.Y);
        if (up < 0)
            flat = Fold(flat);
        return Vector3.Normalize(new(flat.X, up, flat.Y));
    }

    static Vector2 Fold(Vector2 flat) => new(
        MathF.CopySign(1 - MathF.Abs(flat.Y), flat.X),
        MathF.CopySign(1 - MathF.Abs(flat.X), flat.Y));

    /// <summary>Writes one kind of value for all vertices, as differences from the previous vertex.</summary>
    /// <remarks>The low bytes come first, then the high bytes. Most high bytes are equal, so they compress well.</remarks>
    static void WriteColumn(BinaryWriter writer, List<Packed> vertices, Func<Packed, ushort> value)
    {
        var bytes = new byte[vertices.Count * 2];
        ushort last = 0;
        for (int i = 0; i < vertices.Count; i++)
        {
            ushort current = value(vertices[i]);
            int step = (ushort)(current - last);
            bytes[i] = (byte)step;
            bytes[vertices.Count + i] = (byte)(step >> 8);
            last = current;
        }
        writer.Write(bytes);
    }

    static ushort[] ReadColumn(BinaryReader reader, int count)
    {
        var bytes = reader.ReadBytes(count * 2);
        if (bytes.Length < count * 2)
            throw new EndOfStreamException("The mesh is incomplete.");
        var values = new ushort[count];
        ushort last = 0;
        for (int i = 0; i < count; i++)
            values[i] = last = (ushort)(last + (bytes[i] | bytes[count + i] << 8));
        return values;
    }
}
