using MongoDB.Bson;
using MongoDB.Bson.IO;
using MongoDB.Bson.Serialization;
using MongoDB.Bson.Serialization.Conventions;
using MongoDB.Bson.Serialization.Serializers;

namespace Corvane;

/// <summary>The door to BSON: every value that is stored or sent goes through here.</summary>
public static class Serialization
{
    /// <summary>The BSON library writes another form of JSON unless told.</summary>
    static readonly JsonWriterSettings Json = new() { OutputMode = JsonOutputMode.Shell };

    static readonly JsonWriterSettings IndentedJson = new() { OutputMode = JsonOutputMode.Shell, Indent = true, IndentChars = "  ", NewLineChars = "\r\n" };

    const int FirstRoom = 1024;

    public static IByteBuffer Serialize<T>(T value)
    {
        var buffer = new ByteArrayBuffer(new byte[FirstRoom], length: 0, isReadOnly: false);
        using (var stream = new ByteBufferStream(buffer, ownsBuffer: false))
        {
            SerializeToStream(stream, value);
            buffer.Length = (int)stream.Length; // The stream makes the buffer longer than what it holds.
        }
        buffer.MakeReadOnly();
        return buffer;
    }

    public static void SerializeToStream<T>(Stream stream, T value)
    {
        using var writer = new BsonBinaryWriter(stream);
        SerializeTo(value, writer);
    }

    /// <summary>Writes all members of the value's own class, also when it is held as a base class.</summary>
    public static void SerializeTo<T>(T value, BsonWriter writer)
    {
        ArgumentNullException.ThrowIfNull(value);
        if (value.GetType() == typeof(T))
            Require<T>().Serialize(writer, value);
        else
            Require(value.GetType()).Serialize(writer, value);
        writer.Flush();
    }

    /// <summary>As JSON, with <paramref name="serializeAllField"/> also members that hold nothing.</summary>
    public static string SerializeToString<T>(T value, bool indent = false, bool serializeAllField = false)
    {
        using var context = serializeAllField ? new SerializeContext(true) : null;
        return ToJson(value, indent ? IndentedJson : Json);
    }

    /// <summary>For log lines: as JSON, with tokens and the like masked.</summary>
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

    /// <summary>A document as readable text with its length, for log lines. Never fails: it gives the message instead.</summary>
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

    /// <summary>Reads into an existing value and returns it.</summary>
    public static T? Deserialize<T>(Stream stream, T? populate)
    {
        using var reader = BsonInput.Open(stream);
        bool changed = false;
        return Require<T>().Deserialize(reader, populate, ref changed);
    }

    /// <summary>Nothing to compare with: the value counts as changed from the start, which spares the serializers the work.</summary>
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

    /// <summary>Reads a document into an existing object; <paramref name="changed"/> tells whether it changed anything.</summary>
    public static object? Populate(IByteBuffer buffer, object target, out bool changed)
    {
        changed = false;
        using var reader = BsonInput.Open(buffer);
        return Require(target.GetType()).Deserialize(reader, target, ref changed);
    }

    /// <summary>None for a type that isn't serializable; <paramref name="warn"/> logs why.</summary>
    public static ISerializer? GetSerializer(Type type, bool warn) => SerializerRegistry.Get(type, warn);

    public static Serializer<T>? GetSerializer<T>(bool warn) => GetSerializer(typeof(T), warn) as Serializer<T>;

    /// <summary>Installs a hand-made serializer in place of the one that the type would get.</summary>
    public static void AddSerializer<T>(Serializer<T> serializer) => SerializerRegistry.Add(serializer);

    /// <summary>Makes the BSON library ask here for the serializers of all types but its own. Called once, at start.</summary>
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
