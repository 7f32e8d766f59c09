using System.Text.Json;
using System.Text.Json.Serialization;

namespace Corvane.Network;

/// <summary>What was set when this build was made, and the server that it plays on.</summary>
public sealed class AppVersion
{
    static readonly JsonSerializerOptions Format = new()
    {
        IncludeFields = true,
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        Converters = { new JsonStringEnumConverter() },
    };

    string? _fullVersion;
    ProfileConfig? _overrideProfile;

    [Flags]
    public enum BuildFlags
    {
        Release = 1,

        /// <summary>With a developers' console.</summary>
        Cheat = 2,
        DownloadBundles = 4,

        /// <summary>All content comes with the program.</summary>
        FatBuild = 8,
        Chinese = 16,
        AAB = 32,
        DefaultWithBundles = DownloadBundles | FatBuild,
    }

    /// <summary>The one of this build.</summary>
    public static AppVersion App { get; } = Read();

    public static bool IsRelease => App.HasFlag(BuildFlags.Release);

    /// <summary>Plays on servers that others don't see. Kept on the device.</summary>
    public static bool IsSandbox
    {
        get => Engine.App.Platform.Settings.GetInt("sandbox") != 0;
        set => Engine.App.Platform.Settings.Set("sandbox", value ? 1 : 0);
    }

    /// <summary>Gifts of a store name it.</summary>
    public static StoreType Store => StoreType.GooglePlay;

    public static AppPlatform Platform =>
        OperatingSystem.IsAndroid() ? AppPlatform.Android : OperatingSystem.IsIOS() ? AppPlatform.iOS : AppPlatform.Unknown;

    public static string AnalyticsPlatform => Platform.ToString();

    public BuildFlags Flags { get; set; }

    /// <summary>The number of the build.</summary>
    public int Pipeline { get; set; }

    public string Branch { get; set; } = "";

    /// <summary>Servers name the version that they serve, and it must be the same.</summary>
    public string Version { get; set; } = typeof(AppVersion).Assembly.GetName().Version!.ToString(3);

    /// <summary>Names the asset bundles that belong to this build.</summary>
    public string EmbedBundlesHash { get; set; } = "";

    /// <summary>If there is one, only servers of the stand with this name are taken.</summary>
    public string DevStand { get; set; } = "";

    public string[] BundlesStorageUrls { get; set; } = [];

    /// <summary>Builds read each other's links only if they agree in it.</summary>
    public CipherSettings? LinkCipher { get; set; }

    public LinkSettings Links { get; set; } = new();

    /// <summary>The MD5 digest of the word that brings up the developers' console. Without one no word does.</summary>
    public string CheatPass { get; set; } = "";

    /// <summary>Where developers' reports of faults go.</summary>
    public ReportChatSettings ReportChat { get; set; } = new();

    /// <summary>The game's page in a store. Empty: there is none.</summary>
    public string StorePage { get; set; } = "";

    /// <summary>The page that helps players. Empty: there is none.</summary>
    public string SupportPage { get; set; } = "";

    /// <summary>The chat that helps players, on devices that have one.</summary>
    public SupportChatSettings SupportChat { get; set; } = new();

    /// <summary>The service that is told which advertisement brought a player.</summary>
    public AttributionSettings Attribution { get; set; } = new();

    /// <summary>Where real money buys things.</summary>
    public PaymentStore PaymentStore { get; set; }

    /// <summary>Where to look for servers, in this order.</summary>
    public ClusterInfo[] Clusters { get; set; } = [];

    /// <summary>Null until one is chosen.</summary>
    [JsonIgnore]
    public ServerVersionInfo? Server
    {
        get;
        set => (field, _fullVersion) = (value, null);
    }

    /// <summary>Those that were last found. Empty until one was to be chosen.</summary>
    [JsonIgnore]
    public IReadOnlyList<ServerVersionInfo> Servers { get; private set; } = [];

    [JsonIgnore]
    public bool IsCheats { get => HasFlag(BuildFlags.Cheat); set => SetFlag(BuildFlags.Cheat, value); }

    [JsonIgnore]
    public bool IsDownloadBundles => HasFlag(BuildFlags.DownloadBundles);

    [JsonIgnore]
    public bool IsFatBuild => HasFlag(BuildFlags.FatBuild);

    [JsonIgnore]
    public bool IsChina => HasFlag(BuildFlags.Chinese);

    /// <summary>Any of them is set.</summary>
    public bool HasFlag(BuildFlags flags) => (Flags & flags) != 0;

    public void SetFlag(BuildFlags flags, bool on) => Flags = on ? Flags | flags : Flags & ~flags;

    /// <summary>The next choice of a server logs in as this player, or as the usual one.</summary>
    public void OverrideProfile(ProfileConfig? profile) => _overrideProfile = profile;

    /// <summary>What players call it.</summary>
    [JsonIgnore]
    public string BuildName => $"{Version}-{Pipeline}";

    /// <summary>For reports: the build, and the server that it plays on.</summary>
    public string GetFullVersion() => _fullVersion ??= $"{BuildName}{(IsChina ? "-cn" : "")}{(IsSandbox ? "-sbx" : "")}{ServerSuffix()}";

    /// <summary>The shared logic that came with this build.</summary>
    public SharedLogicVersion GetEmbedSLVersion() => new(Version, Branch, Pipeline, IsRelease, IsChina);

    /// <summary>Where the asset bundles of a version lie. Devices that can't speak today's encryption also get plain addresses, last.</summary>
    public string[] GetBundlesURL(string platform, string version)
    {
        string[] addresses = [.. BundlesStorageUrls.Select(storage => $"{storage}/{platform}/{version}/content/")];
        return DeviceUtils.UseFallbackUnsecured
            ? [.. addresses, .. addresses.Where(address => address.Contains("https:")).Select(address => address.Replace("https:", "http:"))]
            : addresses;
    }

    /// <summary>All servers of all clusters.</summary>
    public Task<List<ServerVersionInfo>> FetchServersList() => new ServerDiscovery(this).FetchAll();

    public Task<List<ServerVersionInfo>> FetchServersList(ClusterInfo cluster) => new ServerDiscovery(this).Fetch(cluster);

    /// <summary>Chooses the server to play on. Fails with what the player should be told when there is none.</summary>
    /// <remarks>In a build for developers without a stand of its own they choose themselves.</remarks>
    public async Task<ServerConfiguration> GetServerConfiguration()
    {
        var servers = await FetchServersList();
        Servers = servers;
        if (IsCheats && DevStand == "" && Features.All<ServerPicker>() is [var picker, ..])
            return await picker.Pick(this, servers);
        var server = await new ServerDiscovery(this).Choose(servers);
        return new() { serverInfo = server, remoteBundles = server.IsRemote, profile = _overrideProfile };
    }

    static AppVersion Read()
    {
        using var stream = typeof(AppVersion).Assembly.GetManifestResourceStream("AppVersion.json")!;
        return JsonSerializer.Deserialize<AppVersion>(stream, Format)!;
    }

    string ServerSuffix() => Server switch
    {
        null => "",
        { IsRemote: true } server => $"-sl{server.Pipeline}",
        _ => "-embed",
    };

    public sealed class ServerConfiguration
    {
        public required ServerVersionInfo serverInfo { get; init; }

        /// <summary>Null is the usual player of this device.</summary>
        public ProfileConfig? profile { get; init; }

        /// <summary>Asset bundles come from a remote storage.</summary>
        public bool remoteBundles { get; init; }
    }
}
