/*
 * Keeps its own position and passes an absolute offset to each read, so streams over one shared
 * handle don't disturb each other, and disposing one leaves the handle open for its owner.
 */
using Microsoft.Win32.SafeHandles;

namespace Corvane;

/// <summary>Reads a section of an open file. Several streams can read the same file at the same time.</summary>
sealed class SectionStream(SafeFileHandle file, long start, long length) : Stream
{
    public override bool CanRead => true;
    public override bool CanSeek => true;
    public override bool CanWrite => false;
    public override long Length => length;
    public override long Position { get; set; }

    public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

    public override int Read(Span<byte> buffer)
    {
        // A position past the end gives 0, which readers take as the end. With length 10 and
        // position 8, a 4-byte buffer gets at most 2 bytes, never the next section's.
        long left = Math.Max(0, length - Position);
        int read = RandomAccess.Read(file, buffer[..(int)Math.Min(buffer.Length, left)], start + Position);
        Position += read;
        return read;
    }

    /// <summary>
    /// Positions count from the section's start, so -4 from the end of 10 bytes gives 6.
    /// </summary>
    public override long Seek(long offset, SeekOrigin origin) => Position = origin switch
    {
        SeekOrigin.Begin => offset,
        SeekOrigin.Current => Position + offset,
        _ => length + offset,
    };

    public override void Flush() { }
    public override void SetLength(long value) => throw new NotSupportedException();
    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();
}
