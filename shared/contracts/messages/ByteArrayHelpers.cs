namespace Corvane;

public static class ByteArrayHelpers
{
    /// <summary>Returns whether two arrays have the same content or are both null.</summary>
    public static bool BytesEquals(byte[]? a, byte[]? b) =>
        ReferenceEquals(a, b) || (a != null && b != null && a.AsSpan().SequenceEqual(b));
}
