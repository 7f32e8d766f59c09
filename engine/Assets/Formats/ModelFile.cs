/*
 * Stores a model as four uncompressed signature bytes and a Brotli stream that holds the meshes,
 * then the parts, then the movements. The values have no labels or offsets, so Write and Read must
 * handle them in the same order, and a change to one needs the matching change in the other. Parts
 * refer to meshes by number, so parts that share a mesh share one object again after loading.
 * MeshEncoding handles the content of each mesh.
 */
using System.IO.Compression;

namespace Engine.Formats;

/// <summary>Writes and reads model files. They consist of a short signature and one compressed stream with all data.</summary>
public static class ModelFile
{
    public const string Ending = ".model";
    const uint Mark = 0x324C444D; // The letters "MDL2". Increase the digit when the file format changes.

    public static void Write(Stream stream, ModelData model)
    {
        stream.Write(BitConverter.GetBytes(Mark));
        using var packed = new BrotliStream(stream, CompressionLevel.Optimal, leaveOpen: true);
        // Disposal runs in reverse order: the writer closes first and with it the Brotli stream,
        // which completes its data only then. The caller's stream stays open.
        using var writer = new BinaryWriter(packed);
        // Meshes are compared by reference, so parts share a stored mesh only if they hold the
        // same object. Two parts with the meshes (A, none) and (A, B) give the list A, B and the
        // numbers 1, 0 and 1, 2.
        var meshes = model.Parts.SelectMany(part => new[] { part.Mesh, part.FarMesh }).OfType<MeshData>()
            .Distinct<MeshData>(ReferenceEqualityComparer.Instance).ToList();
        writer.Write7BitEncodedInt(meshes.Count);
        foreach (var mesh in meshes)
            MeshEncoding.Write(writer, mesh);

        writer.Write7BitEncodedInt(model.Parts.Count);
        foreach (var part in model.Parts)
        {
            writer.Write(part.Name);
            // Signed, because the root's parent is -1. In 16 bits, an index can go up to 32,767.
            writer.Write((short)part.Parent);
            writer.Write(part.Position);
            // The meshes are numbered from 1, because 0 means that there is no mesh.
            foreach (var own in new[] { part.Mesh, part.FarMesh })
                writer.Write7BitEncodedInt(meshes.FindIndex(mesh => ReferenceEquals(mesh, own)) + 1);
        }
        writer.Write7BitEncodedInt(model.Movements.Count);
        foreach (var movement in model.Movements)
            Write(writer, movement);
    }

    /// <summary>Reads a model file. Throws an <see cref="InvalidDataException"/> if the file isn't a model or has an unknown version.</summary>
    public static ModelData Read(Stream stream)
    {
        Span<byte> mark = stackalloc byte[4];
        // A stream with fewer than four bytes must also lead to the InvalidDataException, so the
        // read itself doesn't throw at the end.
        if (stream.ReadAtLeast(mark, 4, throwOnEndOfStream: false) < 4 || BitConverter.ToUInt32(mark) != Mark)
            throw new InvalidDataException("The file isn't a model, or it has an unknown version.");
        using var packed = new BrotliStream(stream, CompressionMode.Decompress, leaveOpen: true);
        using var reader = new BinaryReader(packed);
        // Slot 0 stays null, so the number 0 of a missing mesh needs no special case when the
        // parts are read.
        var meshes = new MeshData?[reader.Read7BitEncodedInt() + 1];
        for (int i = 1; i < meshes.Length; i++)
            meshes[i] = MeshEncoding.Read(reader);
        var parts = new ModelPart[reader.Read7BitEncodedInt()];
        // Arguments are evaluated from left to right, which keeps these reads in the order of the
        // file.
        for (int i = 0; i < parts.Length; i++)
            parts[i] = new(reader.ReadString(), reader.ReadInt16(), reader.ReadVector3(),
                meshes[reader.Read7BitEncodedInt()], meshes[reader.Read7BitEncodedInt()]);
        var movements = new ModelMovement[reader.Read7BitEncodedInt()];
        for (int i = 0; i < movements.Length; i++)
            movements[i] = ReadMovement(reader);
        return new(parts, movements);
    }

    static void Write(BinaryWriter writer, ModelMovement movement)
    {
        writer.Write(movement.Name);
        writer.Write(movement.Seconds);
        writer.Write(movement.Loops);
        writer.Write7BitEncodedInt(movement.Events.Count);
        foreach (var (at, name) in movement.Events)
        {
            writer.Write(at);
            writer.Write(name);
        }
        writer.Write7BitEncodedInt(movement.Tracks.Length);
        foreach (var track in movement.Tracks)
        {
            writer.Write7BitEncodedInt(track.Part);
            writer.Write7BitEncodedInt(track.Poses.Length);
            // Each pose takes ten floats, which is 40 bytes before compression.
            foreach (var pose in track.Poses)
            {
                writer.Write(pose.Shift);
                writer.Write(new Vector3(pose.Turn.X, pose.Turn.Y, pose.Turn.Z));
                writer.Write(pose.Turn.W);
                writer.Write(pose.Scale);
            }
        }
    }

    static ModelMovement ReadMovement(BinaryReader reader)
    {
        string name = reader.ReadString();
        float seconds = reader.ReadSingle();
        bool loops = reader.ReadBoolean();
        var events = new (float, string)[reader.Read7BitEncodedInt()];
        for (int i = 0; i < events.Length; i++)
            events[i] = (reader.ReadSingle(), reader.ReadString());
        var tracks = new PartTrack[reader.Read7BitEncodedInt()];
        for (int i = 0; i < tracks.Length; i++)
        {
            int part = reader.Read7BitEncodedInt();
            var poses = new PartPose[reader.Read7BitEncodedInt()];
            for (int k = 0; k < poses.Length; k++)
                poses[k] = new(reader.ReadVector3(), new(reader.ReadVector3(), reader.ReadSingle()), reader.ReadVector3());
            tracks[i] = new(part, poses);
        }
        // The file has the events before the tracks, but the constructor takes the tracks first.
        return new(name, seconds, loops, tracks, events);
    }

    static void Write(this BinaryWriter writer, Vector3 value)
    {
        writer.Write(value.X);
        writer.Write(value.Y);
        writer.Write(value.Z);
    }

    static Vector3 ReadVector3(this BinaryReader reader) => new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
}
