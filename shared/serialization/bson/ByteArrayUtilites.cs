using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Extension methods for the bytes of serialized documents.</summary>
public static class ByteArrayUtilites
{
    /// <summary>Returns a read-only buffer that uses the array itself, not a copy.</summary>
    public static IByteBuffer ToByteBuffer(this byte[] data) => new ByteArrayBuffer(data, isReadOnly: true);

    public static string ToDebugString(this byte[] data) => Serialization.ToDebugString(data.ToByteBuffer());

    /// <summary>Returns the documents of all modules as text for logs. Null gives an empty text.</summary>
    public static string ToDebugString(this ProfileData? profile) => profile == null
        ? ""
        : "\n\nProfile patch:\n" + string.Join(",\n", profile.Data!.Select(module => $"{module.Key}: {module.Value.ToDebugString()}"));
}
