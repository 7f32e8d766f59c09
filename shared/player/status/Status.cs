using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The player's name, settings and login times, and the latest information about the player's device.</summary>
[ModuleVersion(1)]
public sealed partial class Status : Module<Status>, IStatusModule
{
    /// <summary>How far the time in a client's request may be ahead of the server's clock.</summary>
    public static readonly Duration TIME_TOLERANCE = Duration.Seconds(35);

    public static readonly Lkey DefaultPlayerName = "Farmer";

    string? _nickname;
    ItemId _avatarId;

    // Profiles store the following properties in this order, so moving one would change the stored form of every profile.

    public Timestamp created { get; internal set; }

    /// <summary>The game time of the player's last successful login.</summary>
    public Timestamp lastAuth { get; internal set; }

    /// <summary>The time that <see cref="NoteTime"/> has saved since the last login, or <see cref="Timestamp.Null"/>.</summary>
    /// <remarks>With this time, the next login detects that the clock has been set back.</remarks>
    public Timestamp notedTime { get; internal set; }

    /// <summary>The <see cref="SharedLogicVersion.PipelineId"/> of the server build that last loaded this profile.</summary>
    public int serverVersion { get; internal set; }

    // The player's settings:
    public string? langISO { get; internal set; }
    public bool cashSpendConfirm { get; internal set; }
    public bool musicOff { get; internal set; }
    public bool soundOff { get; internal set; }

    // Set only once, at the first login:
    public Timestamp installTime { get; internal set; }
    public string? installVersion { get; internal set; }

    /// <summary>The player's number in the accounts service, or 0 if it isn't known yet.</summary>
    public long innerId { get; internal set; }

    // The device of the last login, and the mark for cheaters:
    public string? deviceId { get; internal set; }
    public string? platform { get; internal set; }
    public StoreType store { get; internal set; }

    /// <summary>Whether the player is marked as a cheater. Most cheats do this permanently.</summary>
    public bool cheater { get; internal set; }

    public string? advertisingId { get; internal set; }
    public string? deviceName { get; internal set; }
    public string? deviceLang { get; internal set; }

    /// <summary>The difference between the device's time zone and UTC, in whole hours.</summary>
    public int timezoneOffset { get; internal set; }

    /// <summary>The player's name. Until the player chooses one, this is the default name in the player's language.</summary>
    public string? nickname
    {
        get => string.IsNullOrEmpty(_nickname) ? DefaultPlayerName.ToLocalizedString(langISO) : _nickname;
        internal set => _nickname = value;
    }

    /// <summary>The player's avatar. If the chosen one no longer exists, this is the default avatar.</summary>
    /// <remarks>Ignores the changes of experiments: which experiments are running depends on the game time, which this module determines.</remarks>
    public ItemId avatarId
    {
        get
        {
            // Changing the field here is safe, because profiles store what this property returns.
            if (_avatarId == ItemId.None || GameData.Raw<AvatarData>(_avatarId) == null)
                _avatarId = GlobalConfigs.Owner?.DefaultAvatar?.itemId ?? ItemId.None;
            return _avatarId;
        }
        internal set => _avatarId = value;
    }

    public bool showAvatar { get; internal set; } = true;

    /// <summary>The time at which the last connection ended. Always null with the built-in server.</summary>
    public Timestamp lastDisconnectTime { get; internal set; }

    /// <summary>The difference between this profile's clock and the real time. Developers can set it for tests.</summary>
    public Duration timeDiff { get; internal set; }

    /// <summary>The time at which a developer has stopped this profile's clock, or <see cref="Timestamp.Null"/> if the clock runs.</summary>
    public Timestamp frozenTime { get; internal set; }

    /// <inheritdoc/>
    public Timestamp latestTime => Timestamp.Max(lastAuth, notedTime);

    /// <summary>The name of the platform in analytics events. For players from Huawei's store, it also contains the store.</summary>
    public string? AnalyticsPlatform => store == StoreType.Huawei ? $"{platform}_{store}" : platform;

    /// <summary>The player's number in the short form that players see, such as AEAA-AAAA-AA.</summary>
    public string ShortId => InnerIdConverter.ToString(innerId);

    // The interface needs public setters, but those of the properties above are internal.

    Timestamp IStatusModule.lastAuth
    {
        get => lastAuth;
        set => lastAuth = value;
    }

    int IStatusModule.serverVersion
    {
        get => serverVersion;
        set => serverVersion = value;
    }

    string? IStatusModule.deviceId
    {
        get => deviceId;
        set => deviceId = value;
    }

    /// <summary>Returns the time of this profile's clock: the real time, unless a developer has changed or stopped the clock.</summary>
    public Timestamp GetRealtime() => frozenTime.IsNull ? GameTime.realtime + timeDiff : frozenTime;

    /// <summary>Sets the profile's time to the one in a request. If that isn't plausible, uses the profile's clock instead.</summary>
    /// <param name="current">The profile's time, which this method replaces.</param>
    /// <param name="claimed">The time in the request. Must not be earlier than <paramref name="current"/> or too far ahead of the clock.</param>
    public void ValidateTime(ref Timestamp current, Timestamp claimed)
    {
        var real = GetRealtime();
        bool credible = !current.IsNull && claimed <= real + TIME_TOLERANCE && claimed >= current;
        current = credible ? claimed : real;
    }

    public void OnDisconnected(Timestamp time) => lastDisconnectTime = time;

    public override void ServerCreate() => created = GameTime.time;

    /// <summary>Saves the device's advertising id. An empty id keeps the previous one.</summary>
    internal void SetAdvertisingId(string? id)
    {
        if (!string.IsNullOrEmpty(id))
            advertisingId = id;
    }

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        int storedVersion = v; // The parameter "version" is the new one.
        // Old profiles contain this placeholder instead of an empty name.
        if (storedVersion < 1 && _nickname == "!PlayerName")
            _nickname = "";
    }
}
