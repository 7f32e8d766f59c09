using System.Text;
using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>An event for the analytics service, as a flat list of named values.</summary>
/// <remarks>Use the static methods to create events: they know which values each kind of event contains.</remarks>
public sealed partial class AnalyticsEvent : ISelfSerializer, IAnalyticsEvent
{
    public const string EventName = "stat.events";

    static readonly JsonWriterSettings StatWriterSettings = new() { OutputMode = JsonOutputMode.Shell };

    readonly OrderedDictionary<string, object> _data = new();

    /// <summary>Creates an empty event, for deserialization.</summary>
    public AnalyticsEvent()
    {
    }

    public AnalyticsEvent(Type type, ActionType action, LocationType? location = null, DetailType? detail = null)
    {
        var version = SharedLogicCore.Instance?.Version;
        AddData("event_type", type);
        AddData("event_action", action);
        AddData("event_location", location);
        AddData("event_detail", detail);
        AddData("timestamp", Timestamp.Now);
        AddData("server_region", version?.WorldRegion);
        AddData("app_version", version?.AppVersion);
    }

    public enum Type
    {
        Common = 0,
        Resource = 1,
        Service = 2,
    }

    public enum ActionType
    {
        Action = 0,
        Event = 1,
        Income = 2,
        Outcome = 3,
        BarnIncome = 4,
    }

    /// <summary>A random id of this object. It isn't serialized, so an event gets a new id when the server receives it.</summary>
    public string UUID { get; } = UniqueId.NewUuid();

    public string PartitionKey => UUID;

    /// <summary>The event in the format of the analytics service. Each access creates a new stream.</summary>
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

    /// <summary>Creates an event without further data.</summary>
    /// <param name="detail">What has happened.</param>
    /// <param name="location">The part of the game in which it has happened. With null, the usual one.</param>
    public static AnalyticsEvent Create(DetailType detail, LocationType? location = null) =>
        new(GetType(detail), GetAction(detail), location ?? GetLocation(detail), detail);

    public static Type GetType(DetailType detail) => DetailTypes.Classify(detail).Type;

    /// <summary>Returns whether the player causes such events (<see cref="ActionType.Action"/>) or the game (<see cref="ActionType.Event"/>).</summary>
    public static ActionType GetAction(DetailType detail) => DetailTypes.Classify(detail).Action;

    /// <summary>Returns the part of the game in which such events usually happen, or null if there is none.</summary>
    public static LocationType? GetLocation(DetailType detail) => DetailTypes.Classify(detail).Location;

    /// <summary>Passes the event to the profile of the current request. The server sends it to the analytics service.</summary>
    public void ServerTrack() => Module.DispatchServerEvent(this);

    public IReadOnlyDictionary<string, object> GetDataElements() => _data;

    /// <summary>Adds a number, a Boolean, a text or an array of texts. Does nothing if the value is null.</summary>
    public AnalyticsEvent AddData(string key, object? value)
    {
        if (value is string or string[] || value?.GetType().IsPrimitive == true)
            _data[key] = value;
        else if (value != null)
            Logger.Current.LogError($"AnalyticsEvent skips data {key}. Data should be primitive type or array of strings!");
        return this;
    }

    public AnalyticsEvent AddData(string key, Enum? value) => AddData(key, (object?)value?.ToString());

    /// <summary>Adds a time, converted to milliseconds because the analytics service expects them.</summary>
    public AnalyticsEvent AddData(string key, Timestamp value) => AddData(key, value.value * 1000.0);

    public AnalyticsEvent AddData(string key, ItemId value) => AddData(key, (object)value.ToKeyString());

    public AnalyticsEvent AddData(string key, FileId value) => AddData(key, (object)(int)value);

    public AnalyticsEvent AddData(string key, Duration value) => AddData(key, (object)value.value);

    public AnalyticsEvent AddData(string key, IEnumerable<ItemStack>? stacks, AnalyticsItemStack.Type type) =>
        AddData(key, stacks?.Select(stack => AnalyticsItemStack.ToJsonString(stack, type)).ToArray());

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
            // Events contain no documents. The serializer of arrays would skip one and return null.
            object? value = reader.GetCurrentBsonType() is BsonType.Array or BsonType.Document
                ? Serializer<string[]>.Instance!.Deserialize(reader, null, ref changed)
                : AnyObjectWrapper.DeserializeObj(reader);
            if (value != null)
                _data[key] = value;
            changed = true;
        }
    }

    public bool ShouldSerialize() => true;

    /// <summary>Returns the event as text for logs. Account tokens in it are masked.</summary>
    public override string ToString() => string.Join("; ", _data.Select(pair => $"{pair.Key} = {ToLogText(pair.Key, pair.Value)}"));

    object? ToLogText(string key, object value) => value switch
    {
        string[] texts => string.Join(", ", texts),
        string details when key == "details" && ListsAccounts => Secrets.Mask(details),
        _ => value,
    };

    bool ListsAccounts => _data.TryGetValue("event_detail", out object? detail) &&
        detail is nameof(DetailType.LinkProfile) or nameof(DetailType.UnlinkProfile) or nameof(DetailType.DeleteProfile);
}
