using System.Text.Json;
using AnnounceRoot = Corvane.ClientNetworkTransport<Corvane.CorvanePackageProperties>.AnnounceRoot;

namespace Corvane.Network;

/// <summary>Finds the servers for a build and chooses one of them.</summary>
/// <remarks>Remote clusters announce their stands (sets of servers) and the packages (builds of the shared logic) that run on each stand.</remarks>
sealed class ServerDiscovery(AppVersion build)
{
    const int Attempts = 5;
    const float SecondsBetweenAttempts = 1;

    static readonly JsonSerializerOptions AnnounceFormat = new() { PropertyNameCaseInsensitive = true };

    /// <summary>Finds the servers of all <see cref="AppVersion.Clusters"/>, in the order of that list.</summary>
    public async Task<List<ServerVersionInfo>> FetchAll()
    {
        var lists = await Task.WhenAll(build.Clusters.Select(Fetch));
        return [.. lists.SelectMany(servers => servers)];
    }

    /// <summary>Finds the servers of one cluster. The result is empty if a remote cluster doesn't respond.</summary>
    public async Task<List<ServerVersionInfo>> Fetch(ClusterInfo cluster)
    {
        if (cluster.Type != ServerType.Remote)
            return [new() { Cluster = new() { name = cluster.Stand }, ServerType = cluster.Type }];
        string? text = await WebUtils.Get(cluster.AnnounceURL, throwException: false, Attempts, SecondsBetweenAttempts);
        var announcement = string.IsNullOrEmpty(text) ? null : JsonSerializer.Deserialize<AnnounceRoot>(text, AnnounceFormat);
        if (announcement == null)
            return [];
        return
        [
            .. from stand in announcement.stands ?? []
               where IsAllowed(stand.name, only: cluster.Stand) && stand.GetGameEndpoint() != null
               from package in stand.versions ?? []
               // A package without its own asset bundles can only serve clients from the same build.
               let hasBundles = !string.IsNullOrEmpty(package.properties?.BUNDLE_HASH)
               where hasBundles || package.version?.pipeline == build.Pipeline
               select new ServerVersionInfo { Cluster = stand, Package = package, ServerType = cluster.Type, ServerUnixTime = announcement.serverUnixTime },
        ];
    }

    /// <summary>Returns the server to use: the built-in one if the build has no remote clusters, otherwise the newest remote one.</summary>
    /// <exception cref="SharedLogicException">The newest server is under maintenance, all servers are closed, or the player must update the game.</exception>
    /// <exception cref="Connection.ServerNotSpecified">No server was found, because the device is offline.</exception>
    public async Task<ServerVersionInfo> Choose(List<ServerVersionInfo> servers)
    {
        bool hasRemoteClusters = build.Clusters.Any(cluster => cluster.Type == ServerType.Remote);
        return !hasRemoteClusters && servers is [var embedded, ..] ? embedded : await ChooseRemote(servers);
    }

    async Task<ServerVersionInfo> ChooseRemote(List<ServerVersionInfo> servers)
    {
        var candidates = servers.FindAll(IsCandidate);
        if (candidates.Count == 0)
        {
            // If the device is online, the servers must be closed.
            bool hasInternet = await WebUtils.HasInternetConnection();
            throw hasInternet ? new SharedLogicException(ErrorType.Maintenance) : new Connection.ServerNotSpecified(servers, hasInternet: false);
        }
        // If several servers are equally new, this is the first one.
        var server = candidates.Where(candidate => candidate.Version == build.Version).MaxBy(candidate => candidate.Pipeline)
            ?? throw new SharedLogicException(ErrorType.UpdateRequired);
        server.ValidateServerVersion();
        return server;
    }

    /// <summary>Returns whether the build may use a server. In sandbox mode, it uses only hidden packages, otherwise only the others.</summary>
    bool IsCandidate(ServerVersionInfo server) =>
        server.IsRemote && server.Package!.isHidden == AppVersion.IsSandbox && IsAllowed(server.ClusterName, only: build.DevStand);

    static bool IsAllowed(string? stand, string only) => only == "" || only.Equals(stand, StringComparison.OrdinalIgnoreCase);
}
