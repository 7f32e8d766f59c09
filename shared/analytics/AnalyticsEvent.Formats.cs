using System.Text;
using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

// The formats of an event: BSON for requests and for events that the client saves, JSON for the analytics service, and text for logs.
public sealed partial class AnalyticsEvent
{
    public const string EventName = "stat.events";

    static readonly JsonWriterSettings StatWriterSettings = new() { OutputMode = JsonOutputMode.Shell };

    /// <summary>A random id for the analytics service. The event gets a new one when the game's server receives it.</summary>
    public string UUID { get; } = UniqueId.NewUuid();

    /// <summary>The key by which the analytics service can distribute events over its partitions. A random one distributes them evenly.</summary>
    public string PartitionKey => UUID;

    /// <summary>The event as JSON for the analytics service. Each access creates a new stream, as <see cref="IStatisticEvent"/> requires.</summary>
    public MemoryStream Data
    {
        get
        {
            var text = new StringWriter();
            using (var writer = new JsonWriter(text, StatWriterSettings))
            {
                writer.WriteStartDocument();
                writer.WriteString("event", EventName);
                writer.WriteName("data");
                Serialize(writer);
                writer.WriteEndDocument();
            }
            return new MemoryStream(Encoding.UTF8.GetBytes(text.ToString()));
        }
    }

    /// <summary>Called by the serializer, which leaves out members that return false. Events are always stored.</summary>
    public bool ShouldSerialize() => true;

    public void Serialize(BsonWriter writer)
    {
        writer.WriteStartDocument();
        foreach (var (key, value) in _data)
        {
            writer.WriteName(key);
            AnyObjectWrapper.SerializeObj(writer, value);
        }
        writer.WriteEndDocument();
    }

    public void Deserialize(BsonReader reader, ref bool changed)
    {
        if (!reader.StartObject())
            return;
        while (!reader.EndObject())
        {
            string key = reader.ReadName();
            if (ReadValue(reader) is { } value)
                _data[key] = value;
            // Every value is a change, because events are only read into new instances.
            changed = true;
        }
    }

    /// <summary>Returns the event as text for logs.</summary>
    public override string ToString() => string.Join("; ", _data.Select(pair => $"{pair.Key} = {ToLogText(pair.Key, pair.Value)}"));

    /// <summary>Reads the next value. Skips values that events can't contain, such as documents, and returns null for them.</summary>
    static object? ReadValue(BsonReader reader)
    {
        switch (reader.GetCurrentBsonType())
        {
            case BsonType.Array:
                return Serialization.Deserialize<string[]>(reader);
            case BsonType.Document:
                reader.SkipValue();
                return null;
            default:
                return AnyObjectWrapper.DeserializeObj(reader);
        }
    }

    object ToLogText(string key, object value) => value switch
    {
        string[] texts => string.Join(", ", texts),
        string secret when IsSecret(key) => Secrets.Mask(secret),
        _ => value,
    };
}
