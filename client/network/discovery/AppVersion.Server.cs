using System.Text.Json.Serialization;

namespace Corvane.Network;

// The server that the game uses, and how it is chosen.
public sealed partial class AppVersion
{
    /// <summary>The cached result of <see cref="GetFullVersion"/>. Only a new server clears it: <see cref="IsSandbox"/> takes effect only then.</summary>
    string? _fullVersion;

    ProfileConfig? _overrideProfile;

    /// <summary>Whether the game chooses among hidden test servers instead of the usual ones. This setting is stored on the device.</summary>
    public static bool IsSandbox
    {
        get => Engine.App.Platform.Settings.GetInt("sandbox") != 0;
        set => Engine.App.Platform.Settings.Set("sandbox", value ? 1 : 0);
    }

    /// <summary>The current server, or null until one is chosen.</summary>
    [JsonIgnore]
    public ServerVersionInfo? Server
    {
        get;
        set
        {
            field = value;
            _fullVersion = null;
        }
    }

    /// <summary>The servers that were found when the current one was chosen. Empty before that.</summary>
    [JsonIgnore]
    public IReadOnlyList<ServerVersionInfo> Servers { get; private set; } = [];

    ServerDiscovery Discovery => field ??= new(this);

    /// <summary>Lets a developer choose server and player. Null in builds without the developers' console, and if <see cref="DevStand"/> is set.</summary>
    ServerPicker? Picker => IsCheats && DevStand == "" ? Features.All<ServerPicker>().FirstOrDefault() : null;

    /// <summary>Lets automated tests start the game with another player, unless a developer chooses one. Null is the normal player of this device.</summary>
    public void OverrideProfile(ProfileConfig? profile) => _overrideProfile = profile;

    public Task<List<ServerVersionInfo>> FetchServersList() => Discovery.FetchAll();
    public Task<List<ServerVersionInfo>> FetchServersList(ClusterInfo cluster) => Discovery.Fetch(cluster);

    /// <summary>Chooses the server and the player. If no server can be used, throws an exception whose type determines the message for the player.</summary>
    public async Task<ServerConfiguration> GetServerConfiguration()
    {
        var servers = await FetchServersList();
        Servers = servers;
        if (Picker is { } picker)
            return await picker.Pick(this, servers);
        var server = await Discovery.Choose(servers);
        return new() { serverInfo = server, remoteBundles = server.IsRemote, profile = _overrideProfile };
    }

    /// <summary>Returns the version of the build and of its server, for reports. An example is "1.8.0-1234-sl1240".</summary>
    public string GetFullVersion() => _fullVersion ??= $"{BuildName}{(IsChina ? "-cn" : "")}{(IsSandbox ? "-sbx" : "")}{ServerSuffix()}";

    /// <summary>Returns "sl" with the build of the remote server's shared logic, or "embed" for the built-in server. Empty until a server is chosen.</summary>
    string ServerSuffix() => Server switch
    {
        null => "",
        { IsRemote: true } server => $"-sl{server.Pipeline}",
        _ => "-embed",
    };

    public sealed class ServerConfiguration
    {
        public required ServerVersionInfo serverInfo { get; init; }

        /// <summary>The player to log in, or null for the normal player of this device.</summary>
        public ProfileConfig? profile { get; init; }

        /// <summary>Whether the game downloads the asset bundles that belong to the server's version.</summary>
        public bool remoteBundles { get; init; }
    }
}
