using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>Who the player is, and how the player's device last presented itself.</summary>
[ModuleVersion(1)]
public sealed partial class Status : Module<Status>, IStatusModule
{
    /// <summary>How far ahead of the server's clock a client may be.</summary>
    public static readonly Duration TIME_TOLERANCE = Duration.Seconds(35);

    public static readonly Lkey DefaultPlayerName = "Farmer";

    string? _nickname;
    ItemId _avatarId;

    public Timestamp created { get; internal set; }

    /// <summary>Game time of the last successful authorisation.</summary>
    public Timestamp lastAuth { get; internal set; }

    /// <summary>How late it has become since then, as far as the client has told. None until it does.</summary>
    public Timestamp notedTime { get; internal set; }

    /// <summary>Pipeline id of the build that last ran this profile on a server.</summary>
    public int serverVersion { get; internal set; }

    public string? langISO { get; internal set; }

    public bool cashSpendConfirm { get; internal set; }

    public bool musicOff { get; internal set; }

    public bool soundOff { get; internal set; }

    public Timestamp installTime { get; internal set; }

    public string? installVersion { get; internal set; }

    /// <summary>The player's number in the accounts service; 0 until it is known.</summary>
    public long innerId { get; internal set; }

    public string? deviceId { get; internal set; }

    public string? platform { get; internal set; }

    public StoreType store { get; internal set; }

    /// <summary>Once set it stays.</summary>
    public bool cheater { get; internal set; }

    public string? advertisingId { get; internal set; }

    public string? deviceName { get; internal set; }

    public string? deviceLang { get; internal set; }

    /// <summary>The device's whole hours from UTC.</summary>
    public int timezoneOffset { get; internal set; }

    /// <summary>The player's name. Until one is chosen it reads, and is stored, as the default name in the player's language.</summary>
    public string? nickname
    {
        get => string.IsNullOrEmpty(_nickname) ? DefaultPlayerName.ToLocalizedString(langISO) : _nickname;
        internal set => _nickname = value;
    }

    /// <summary>An avatar that is no more is replaced by the default one.</summary>
    /// <remarks>As with the nickname, the player's experiments don't matter: which of them run isn't known before the time, and that comes from here.</remarks>
    public ItemId avatarId
    {
        get
        {
            if (_avatarId == ItemId.None || GameData.Raw<AvatarData>(_avatarId) == null)
                _avatarId = GlobalConfigs.Owner?.DefaultAvatar?.itemId ?? ItemId.None;
            return _avatarId;
        }
        internal set => _avatarId = value;
    }

    public bool showAvatar { get; internal set; } = true;

    public Timestamp lastDisconnectTime { get; internal set; }

    /// <summary>Added to the real clock for this profile; set by the time controls of the debug console.</summary>
    public Duration timeDiff { get; internal set; }

    /// <summary>When set, the profile's clock stands still at this time.</summary>
    public Timestamp frozenTime { get; internal set; }

    /// <inheritdoc/>
    public Timestamp latestTime => Timestamp.Max(lastAuth, notedTime);

    /// <summary>Statistics keep the players of this store apart.</summary>
    public string? AnalyticsPlatform => store == StoreType.Huawei ? $"{platform}_{store}" : platform;

    /// <summary>The player's number as players see it.</summary>
    public string ShortId => InnerIdConverter.ToString(innerId);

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

    /// <summary>The clock of this profile: the real one, unless a developer moved or stopped it.</summary>
    public Timestamp GetRealtime() => frozenTime.IsNull ? GameTime.realtime + timeDiff : frozenTime;

    /// <summary>
    /// Takes the time that a request claims, unless it lies before the profile's time or too far ahead of the clock.
    /// Then the clock counts, even if it has gone back.
    /// </summary>
    public void ValidateTime(ref Timestamp current, Timestamp claimed)
    {
        var real = GetRealtime();
        bool credible = !current.IsNull && claimed <= real + TIME_TOLERANCE && claimed >= current;
        current = credible ? claimed : real;
    }

    public void OnDisconnected(Timestamp time) => lastDisconnectTime = time;

    public override void ServerCreate() => created = GameTime.time;

    /// <summary>An empty id keeps the one that is known.</summary>
    internal void SetAdvertisingId(string? id)
    {
        if (!string.IsNullOrEmpty(id))
            advertisingId = id;
    }

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        // The default name was stored as its own mark once.
        if (v < 1 && _nickname == "!PlayerName")
            _nickname = "";
    }
}
