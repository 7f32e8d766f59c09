using MongoDB.Bson;
using MongoDB.Bson.IO;
using MongoDB.Bson.Serialization;
using MongoDB.Bson.Serialization.Conventions;
using MongoDB.Bson.Serialization.Serializers;

namespace Corvane;

/// <summary>Converts values to BSON and back. Profiles, requests and responses are stored and sent in this form.</summary>
public static class Serialization
{
    /// <summary>The JSON format of the MongoDB shell, which isn't the default of the BSON library.</summary>
    static readonly JsonWriterSettings Json = new() { OutputMode = JsonOutputMode.Shell };

    static readonly JsonWriterSettings IndentedJson = new() { OutputMode = JsonOutputMode.Shell, Indent = true, IndentChars = "  ", NewLineChars = "\r\n" };

    const int FirstRoom = 1024;

    public static IByteBuffer Serialize<T>(T value)
    {
        var buffer = new ByteArrayBuffer(new byte[FirstRoom], length: 0, isReadOnly: false);
        using (var stream = new ByteBufferStream(buffer, ownsBuffer: false))
        {
            SerializeToStream(stream, value);
            buffer.Length = (int)stream.Length; // The stream extends the buffer beyond its content.
        }
        buffer.MakeReadOnly();
        return buffer;
    }

    public static void SerializeToStream<T>(Stream stream, T value)
    {
        using var writer = new BsonBinaryWriter(stream);
        SerializeTo(value, writer);
    }

    /// <summary>Writes a value with the serializer of its actual class, even if <typeparamref name="T"/> is a base class.</summary>
    public static void SerializeTo<T>(T value, BsonWriter writer)
    {
        ArgumentNullException.ThrowIfNull(value);
        if (value.GetType() == typeof(T))
            Require<T>().Serialize(writer, value);
        else
            Require(value.GetType()).Serialize(writer, value);
        writer.Flush();
    }

    /// <summary>Returns a value as JSON.</summary>
    /// <param name="value">The value.</param>
    /// <param name="indent">Whether the text has line breaks and indentation.</param>
    /// <param name="serializeAllField">Whether members with empty values are included.</param>
    public static string SerializeToString<T>(T value, bool indent = false, bool serializeAllField = false)
    {
        using var context = serializeAllField ? new SerializeContext(true) : null;
        return ToJson(value, indent ? IndentedJson : Json);
    }

    /// <summary>Returns a value as JSON for logs. Tokens and other secrets are masked.</summary>
    public static string ToDebugString<T>(T value)
    {
        if (value is IByteBuffer buffer)
            return ToDebugString(buffer);
        using var culture = new InvariantCultureScope();
        var document = new BsonDocument();
        using (var writer = new BsonDocumentWriter(document))
            SerializeTo(value, writer);
        Secrets.Mask(document);
        return document.ToJson(Json);
    }

    /// <summary>Returns a document as text with its length, for logs. If the document can't be read, returns the error message.</summary>
    public static string ToDebugString(IByteBuffer? buffer)
    {
        if (buffer == null)
            return "null";
        try
        {
            return $"{DebugBsonWriter.ToText(buffer)} :: {buffer.Length}b";
        }
        catch (Exception exception)
        {
            Logger.Current.LogException(exception);
            return exception.Message;
        }
    }

    public static T? Deserialize<T>(IByteBuffer buffer)
    {
        using var reader = BsonInput.Open(buffer);
        return Deserialize<T>(reader);
    }

    /// <summary>
    /// Reads a document into an existing value and returns that value. If <paramref name="populate"/> is null, creates
    /// a new one.
    /// </summary>
    public static T? Deserialize<T>(Stream stream, T? populate)
    {
        using var reader = BsonInput.Open(stream);
        bool changed = false;
        return Require<T>().Deserialize(reader, populate, ref changed);
    }

    /// <summary>Reads a value and creates a new object for it.</summary>
    /// <remarks>Everything in a new object counts as changed from the start, so its collections don't record which keys have changed.</remarks>
    public static T? Deserialize<T>(BsonReader reader)
    {
        bool changed = true;
        return Require<T>().Deserialize(reader, default, ref changed);
    }

    public static T? Deserialize<T>(BsonDocument document)
    {
        using var reader = new BsonDocumentReader(document);
        return Deserialize<T>(reader);
    }

    public static T? DeserializeFromString<T>(string json)
    {
        using var culture = new InvariantCultureScope();
        using var reader = new JsonReader(json);
        BsonInput.CheckNesting(reader);
        return Deserialize<T>(reader);
    }

    public static object? Deserialize(IByteBuffer buffer, Type type)
    {
        using var reader = BsonInput.Open(buffer);
        bool changed = true;
        return Require(type).Deserialize(reader, null, ref changed);
    }

    public static object? Deserialize(Stream stream, Type type, object? populate = null)
    {
        using var reader = BsonInput.Open(stream);
        bool changed = false;
        return Require(type).Deserialize(reader, populate, ref changed);
    }

    /// <summary>Reads a document into an existing object.</summary>
    /// <param name="buffer">The document.</param>
    /// <param name="target">The object to update.</param>
    /// <param name="changed">Whether the object has changed.</param>
    /// <returns>
    /// The same object, or a new one if its type can't be updated, such as an array. Null if the document belongs to no known class.
    /// </returns>
    public static object? Populate(IByteBuffer buffer, object target, out bool changed)
    {
        changed = false;
        using var reader = BsonInput.Open(buffer);
        return Require(target.GetType()).Deserialize(reader, target, ref changed);
    }

    /// <summary>Returns the serializer of a type, or null if the type can't be serialized.</summary>
    /// <param name="type">The type.</param>
    /// <param name="warn">Whether the reason is logged if the result is null.</param>
    public static ISerializer? GetSerializer(Type type, bool warn) => SerializerRegistry.Get(type, warn);

    public static Serializer<T>? GetSerializer<T>(bool warn) => GetSerializer(typeof(T), warn) as Serializer<T>;

    /// <summary>Registers a serializer, which replaces the automatic one for its type.</summary>
    public static void AddSerializer<T>(Serializer<T> serializer) => SerializerRegistry.Add(serializer);

    /// <summary>Makes the BSON library use the serializers of this project for all types except the library's own. Called once at start-up.</summary>
    public static void EnableStaticOverrides()
    {
        ConventionRegistry.Remove("__defaults__");
        ConventionRegistry.Remove("__attributes__");
        BsonSerializer.RegisterSerializationProvider(new ProxySerializationProvider());
        BsonDefaults.DynamicDocumentSerializer = BsonDocumentSerializer.Instance;
        BsonDefaults.DynamicArraySerializer = BsonArraySerializer.Instance;
    }

    internal static ISerializer Require(Type type) => GetSerializer(type, warn: true) ?? throw Undefined(type);

    internal static Serializer<T> Require<T>() => Serializer<T>.Instance ?? throw Undefined(typeof(T));

    static NotSupportedException Undefined(Type type) => new($"Undefined serializer of type {type.FullName}");

    static string ToJson<T>(T value, JsonWriterSettings settings)
    {
        using var culture = new InvariantCultureScope();
        using var text = new StringWriter();
        using (var writer = new JsonWriter(text, settings))
            SerializeTo(value, writer);
        return text.ToString();
    }

    sealed class ProxySerializationProvider : IBsonSerializationProvider
    {
        public IBsonSerializer? GetSerializer(Type type) =>
            typeof(BsonValue).IsAssignableFrom(type) ? null : Serialization.GetSerializer(type, warn: true) as IBsonSerializer;
    }
}
