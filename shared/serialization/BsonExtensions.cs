/*
 * Copies the whole content of a BSON buffer into a new array that shares no memory with it.
 */
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Helpers for reading BSON tolerantly.</summary>
public static class BsonExtensions
{
    public static byte[] ToByteArray(this IByteBuffer buffer)
    {
        byte[] bytes = new byte[buffer.Length];
        buffer.GetBytes(0, bytes, 0, bytes.Length);
        return bytes;
    }
}
