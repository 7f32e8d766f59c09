using System.Buffers.Binary;
using System.Numerics;

namespace Corvane;

/// <summary>
/// Files that know whether a disk has damaged them: behind their content stands a sum of it. Whoever doesn't look for
/// the sum can still read them, since both kinds of content say themselves where they end.
/// </summary>
static class SealedFile
{
    const int SealLength = 8;
    const uint Mark = 0x4C414553; // "SEAL"

    /// <summary>
    /// Writes beside the old file and puts the new one in its place only when it is whole. It outlives this process as it
    /// is; only <see cref="Force"/> makes sure that it outlives a power cut, too.
    /// </summary>
    /// <param name="path">The file.</param>
    /// <param name="write">Writes its content.</param>
    /// <param name="keepTo">Where the old file stays; null drops it.</param>
    public static void Write(string path, Action<Stream> write, string? keepTo = null)
    {
        using var content = new MemoryStream();
        write(content);
        Span<byte> seal = stackalloc byte[SealLength];
        BinaryPrimitives.WriteUInt32LittleEndian(seal, Mark);
        BinaryPrimitives.WriteUInt32LittleEndian(seal[4..], Sum(Bytes(content)));

        string draft = LocalFile.GetDraft(path);
        using (var stream = File.Create(draft))
        {
            stream.Write(Bytes(content));
            stream.Write(seal);
        }
        LocalFile.Insist(() =>
        {
            // Asked each time: a try that failed may have moved the old file away.
            if (keepTo != null && File.Exists(path))
                File.Replace(draft, path, keepTo);
            else
                File.Move(draft, path, overwrite: true);
        });
    }

    /// <summary>Waits until the file is on the disk itself, which takes some milliseconds.</summary>
    public static void Force(string path) => LocalFile.Insist(() =>
    {
        using var handle = File.OpenHandle(path, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete);
        RandomAccess.FlushToDisk(handle);
    });

    /// <summary>The content of the file, and whether it is known to be as it was written. Older builds set no seal.</summary>
    /// <exception cref="InvalidDataException">The file isn't as it was written.</exception>
    public static (byte[] content, bool isSealed) Read(string path)
    {
        byte[] bytes = File.ReadAllBytes(path);
        if (bytes.Length < SealLength || BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(^SealLength)) != Mark)
            return (bytes, false);
        byte[] content = bytes[..^SealLength];
        if (BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(^4)) != Sum(content))
            throw new InvalidDataException($"{Path.GetFileName(path)} was damaged after it was written");
        return (content, true);
    }

    static ReadOnlySpan<byte> Bytes(MemoryStream stream) => stream.GetBuffer().AsSpan(0, (int)stream.Length);

    static uint Sum(ReadOnlySpan<byte> content)
    {
        uint sum = uint.MaxValue;
        while (content.Length >= sizeof(ulong))
        {
            sum = BitOperations.Crc32C(sum, BinaryPrimitives.ReadUInt64LittleEndian(content));
            content = content[sizeof(ulong)..];
        }
        foreach (byte rest in content)
            sum = BitOperations.Crc32C(sum, rest);
        return ~sum;
    }
}
