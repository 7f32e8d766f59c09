namespace Corvane;

public static class ByteArrayHelpers
{
    /// <summary>Equal bytes, or both absent.</summary>
    public static bool BytesEquals(byte[]? a, byte[]? b) =>
        ReferenceEquals(a, b) || (a != null && b != null && a.AsSpan().SequenceEqual(b));
}
