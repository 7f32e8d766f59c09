namespace Corvane;

/// <summary>An event for the analytics service, as a flat list of named values.</summary>
/// <remarks>The static methods in the other parts of this class create the events. They know which values each kind of event contains.</remarks>
public sealed partial class AnalyticsEvent : ISelfSerializer, IAnalyticsEvent
{
    /// <summary>The name of the value that contains the event's <see cref="DetailType"/>.</summary>
    const string DetailTypeKey = "event_detail";

    /// <summary>The event's values by name. Only numbers, Booleans, texts and arrays of texts.</summary>
    readonly OrderedDictionary<string, object> _data = new();

    /// <summary>Creates an empty event, for deserialization.</summary>
    public AnalyticsEvent()
    {
    }

    /// <summary>Creates an event with the values that all events have.</summary>
    /// <param name="type">The kind of event, by which reports can filter.</param>
    /// <param name="action">Who has caused the event or, if the player's wallet has changed, in which direction.</param>
    /// <param name="location">The part of the game in which it has happened, or null.</param>
    /// <param name="detail">What has happened. Null if the player's wallet has changed.</param>
    public AnalyticsEvent(Type type, ActionType action, LocationType? location = null, DetailType? detail = null)
    {
        var version = SharedLogicCore.Instance?.Version;
        AddData("event_type", type);
        AddData("event_action", action);
        AddData("event_location", location);
        AddData(DetailTypeKey, detail);
        AddData("timestamp", Timestamp.Now);
        AddData("server_region", version?.WorldRegion);
        AddData("app_version", version?.AppVersion);
    }

    public enum Type
    {
        /// <summary>Something has happened in the game that isn't a change of the wallet.</summary>
        Common = 0,

        /// <summary>A change of the player's wallet.</summary>
        Resource = 1,

        /// <summary>An event about the program, its connection or the player's account.</summary>
        Service = 2,
    }

    public enum ActionType
    {
        /// <summary>The player has done something.</summary>
        Action = 0,

        /// <summary>Something has happened to the player, such as a new order.</summary>
        Event = 1,

        // Changes of the player's wallet, as in TransactionType.
        Income = 2,
        Outcome = 3,
        BarnIncome = 4,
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

    // The following methods add a value, or replace the one with the same name. They do nothing if the value is null.

    /// <summary>Adds a number, a Boolean, a text or an array of texts. Values of other types are left out and reported in the log.</summary>
    public AnalyticsEvent AddData(string key, object? value)
    {
        if (value is string or string[] || value?.GetType().IsPrimitive == true)
            _data[key] = value;
        else if (value != null)
            Logger.Current.LogError($"AnalyticsEvent skips data {key}. Data should be primitive type or array of strings!");
        return this;
    }

    /// <summary>Adds the name of an enum's member.</summary>
    public AnalyticsEvent AddData(string key, Enum? value) => AddData(key, value?.ToString());

    /// <summary>Adds a time, converted to milliseconds because the analytics service expects them.</summary>
    public AnalyticsEvent AddData(string key, Timestamp value) => AddData(key, value.value * 1000.0);

    public AnalyticsEvent AddData(string key, ItemId value) => AddData(key, value.ToKeyString());

    public AnalyticsEvent AddData(string key, FileId value) => AddData(key, (int)value);

    /// <summary>Adds a duration in seconds.</summary>
    public AnalyticsEvent AddData(string key, Duration value) => AddData(key, value.value);

    /// <summary>Adds an array with a JSON text for each stack.</summary>
    /// <param name="key">The name of the value.</param>
    /// <param name="stacks">The stacks.</param>
    /// <param name="type">What the texts tell about the stacks.</param>
    public AnalyticsEvent AddData(string key, IEnumerable<ItemStack>? stacks, AnalyticsItemStack.Type type) =>
        AddData(key, stacks?.Select(stack => AnalyticsItemStack.ToJsonString(stack, type)).ToArray());

    /// <summary>Adds what the player has at the moment, and the size of the town, as JSON.</summary>
    AnalyticsEvent AddPlayerDetails() => AddData("details", AnalyticsPlayerDetails.ToJsonString());
}
