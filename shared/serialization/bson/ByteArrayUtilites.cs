using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Looks at the bytes of stored documents.</summary>
public static class ByteArrayUtilites
{
    /// <summary>A buffer over the array itself, to read a document from.</summary>
    public static IByteBuffer ToByteBuffer(this byte[] data) => new ByteArrayBuffer(data, isReadOnly: true);

    public static string ToDebugString(this byte[] data) => Serialization.ToDebugString(data.ToByteBuffer());

    /// <summary>Every module of a patch as readable text; nothing for no patch.</summary>
    public static string ToDebugString(this ProfileData? profile) => profile == null
        ? ""
        : "\n\nProfile patch:\n" + string.Join(",\n", profile.Data!.Select(module => $"{module.Key}: {module.Value.ToDebugString()}"));
}
