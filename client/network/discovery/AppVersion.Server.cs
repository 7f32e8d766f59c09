using System.Text.Json.Serialization;

namespace Corvane.Network;

// The server that the game uses, and how it is chosen.
public sealed partial class AppVersion
{
    /// <summary>The cached result of <see cref="GetFullVersion"/>, or null after the server has changed.</summary>
    string? _fullVersion;

    ProfileConfig? _overrideProfile;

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

    /// <summary>Sets the player for all further calls of <see cref="GetServerConfiguration"/>. Null uses the normal player of this device.</summary>
    /// <remarks>Has no effect if a developer chooses the server, because the player is chosen together with it.</remarks>
    public void OverrideProfile(ProfileConfig? profile) => _overrideProfile = profile;

    public Task<List<ServerVersionInfo>> FetchServersList() => new ServerDiscovery(this).FetchAll();

    public Task<List<ServerVersionInfo>> FetchServersList(ClusterInfo cluster) => new ServerDiscovery(this).Fetch(cluster);

    /// <summary>Chooses the server to use. If there is none, throws an exception whose type determines the message for the player.</summary>
    /// <remarks>In builds with the developers' console, the developer chooses the server, unless <see cref="DevStand"/> is set.</remarks>
    public async Task<ServerConfiguration> GetServerConfiguration()
    {
        var servers = await FetchServersList();
        Servers = servers;
        if (IsCheats && DevStand == "" && Features.All<ServerPicker>() is [var picker, ..])
            return await picker.Pick(this, servers);
        var server = await new ServerDiscovery(this).Choose(servers);
        return new() { serverInfo = server, remoteBundles = server.IsRemote, profile = _overrideProfile };
    }

    /// <summary>Returns the version of the build and of its server, for reports.</summary>
    public string GetFullVersion() => _fullVersion ??= $"{BuildName}{(IsChina ? "-cn" : "")}{(IsSandbox ? "-sbx" : "")}{ServerSuffix()}";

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

        public bool remoteBundles { get; init; }
    }
}
