using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>The door to BSON: every value that is stored or sent goes through here.</summary>
public static class Serialization
{
    public static IByteBuffer Serialize<T>(T value) => throw new NotImplementedException();

    public static void SerializeTo<T>(T value, BsonWriter writer) => throw new NotImplementedException();

    public static void SerializeToStream<T>(Stream stream, T value) => throw new NotImplementedException();

    public static string SerializeToString<T>(T value, bool indent = false, bool serializeAllField = false) =>
        throw new NotImplementedException();

    public static string ToDebugString<T>(T value) => throw new NotImplementedException();

    /// <summary>The document as readable text with its length, for logs.</summary>
    public static string ToDebugString(IByteBuffer? buffer) => throw new NotImplementedException();

    public static T? Deserialize<T>(IByteBuffer buffer) => throw new NotImplementedException();

    /// <summary>Reads into an existing value and returns it.</summary>
    public static T? Deserialize<T>(Stream stream, T? populate) => throw new NotImplementedException();

    public static T? Deserialize<T>(BsonReader reader) => throw new NotImplementedException();

    public static T? Deserialize<T>(BsonDocument document) => throw new NotImplementedException();

    public static T? DeserializeFromString<T>(string json) => throw new NotImplementedException();

    public static object? Deserialize(IByteBuffer buffer, Type type) => throw new NotImplementedException();

    public static object? Deserialize(Stream stream, Type type, object? populate = null) => throw new NotImplementedException();

    /// <summary>Reads a document into an existing object; <paramref name="changed"/> tells whether any member took another value.</summary>
    public static object? Populate(IByteBuffer buffer, object target, out bool changed) => throw new NotImplementedException();

    public static ISerializer? GetSerializer(Type type, bool warn) => throw new NotImplementedException();

    public static Serializer<T>? GetSerializer<T>(bool warn) => GetSerializer(typeof(T), warn) as Serializer<T>;

    public static bool IsSerializable(Type type) => GetSerializer(type, warn: true) != null;

    /// <summary>Installs a hand-made serializer in place of the one the type would get.</summary>
    public static void AddSerializer<T>(Serializer<T> serializer) => throw new NotImplementedException();

    /// <summary>Makes the BSON library ask here for the serializers of all types but its own. Called once, at start.</summary>
    public static void EnableStaticOverrides() => throw new NotImplementedException();
}
