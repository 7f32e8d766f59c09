using System.Buffers.Binary;
using System.Numerics;

namespace Corvane;

/// <summary>Reads and writes files that end with a checksum, which shows whether the disk has damaged them.</summary>
/// <remarks>Other programs can also read these files, because their formats ignore additional data at the end.</remarks>
static class SealedFile
{
    const int SealLength = 8;
    const uint Mark = 0x4C414553; // "SEAL"

    /// <summary>Writes a new file, and replaces the old one when the new one is complete.</summary>
    /// <remarks>The file only survives a power cut after a call of <see cref="Flush"/>.</remarks>
    /// <param name="path">The path of the file.</param>
    /// <param name="write">Writes the content.</param>
    /// <param name="keepTo">The path to which the old file is moved, or null to delete it.</param>
    public static void Write(string path, Action<Stream> write, string? keepTo = null)
    {
        using var content = new MemoryStream();
        write(content);
        Span<byte> seal = stackalloc byte[SealLength];
        BinaryPrimitives.WriteUInt32LittleEndian(seal, Mark);
        BinaryPrimitives.WriteUInt32LittleEndian(seal[4..], Checksum(content.GetBuffer().AsSpan(0, (int)content.Length)));

        content.Write(seal);
        LocalFile.MakeFolder(Path.GetDirectoryName(path)!);
        SafeFile.Write(path, content.WriteTo, keepTo: keepTo);
    }

    /// <summary>Flushes the file to the disk, which takes a few milliseconds.</summary>
    public static void Flush(string path) => SafeFile.WhenFree(() =>
    {
        using var handle = File.OpenHandle(path, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete);
        RandomAccess.FlushToDisk(handle);
    });

    /// <summary>Reads the content of a file, and whether it has a checksum. Files from older builds have none.</summary>
    /// <exception cref="InvalidDataException">The checksum is wrong, so the file is damaged.</exception>
    public static (byte[] content, bool isSealed) Read(string path)
    {
        byte[] bytes = SafeFile.WhenFree(() => File.ReadAllBytes(path));
        if (bytes.Length < SealLength || BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(^SealLength)) != Mark)
            return (bytes, false);
        byte[] content = bytes[..^SealLength];
        if (BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(^4)) != Checksum(content))
            throw new InvalidDataException($"{Path.GetFileName(path)} was damaged after it was written");
        return (content, true);
    }

    static uint Checksum(ReadOnlySpan<byte> content)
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
