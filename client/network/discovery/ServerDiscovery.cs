using System.Text.Json;
using AnnounceRoot = Corvane.ClientNetworkTransport<Corvane.CorvanePackageProperties>.AnnounceRoot;

namespace Corvane.Network;

/// <summary>Finds the servers for a build and chooses one of them.</summary>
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

    public async Task<List<ServerVersionInfo>> Fetch(ClusterInfo cluster)
    {
        if (cluster.Type != ServerType.Remote)
            return [new() { Cluster = new() { name = cluster.Stand }, ServerType = cluster.Type }];
        string? text = await WebUtils.Get(cluster.AnnounceURL, throwException: false, Attempts, SecondsBetweenAttempts);
        if (string.IsNullOrEmpty(text))
            return [];
        var announced = JsonSerializer.Deserialize<AnnounceRoot>(text, AnnounceFormat);
        return
        [
            .. from stand in announced?.stands ?? []
               where stand.GetGameEndpoint() != null && (cluster.Stand == "" || IsSameName(cluster.Stand, stand.name))
               from package in stand.versions ?? []
               // A package without its own asset bundles can only serve clients from the same build.
               where !string.IsNullOrEmpty(package.properties?.BUNDLE_HASH) || package.version?.pipeline == build.Pipeline
               select new ServerVersionInfo { Cluster = stand, Package = package, ServerType = cluster.Type, ServerUnixTime = announced!.serverUnixTime },
        ];
    }

    /// <summary>Returns the newest server for this version of the game. A build without remote clusters uses the built-in server.</summary>
    public async Task<ServerVersionInfo> Choose(List<ServerVersionInfo> servers)
    {
        if (build.Clusters.All(cluster => cluster.Type != ServerType.Remote) && servers is [var embedded, ..])
            return embedded;

        var candidates = servers.FindAll(IsCandidate);
        if (candidates.Count == 0)
        {
            bool hasInternet = await WebUtils.HasInternetConnection();
            throw hasInternet ? new SharedLogicException(ErrorType.Maintenance) : new Connection.ServerNotSpecified(servers, hasInternet: false);
        }
        // If several servers are equally new, this is the first one.
        var server = candidates.Where(candidate => candidate.Version == build.Version).MaxBy(candidate => candidate.Pipeline)
            ?? throw new SharedLogicException(ErrorType.UpdateRequired);
        server.ValidateServerVersion();
        return server;
    }

    /// <summary>Returns whether players of this build may use the server. Hidden packages are only for builds that test them; these use no others.</summary>
    bool IsCandidate(ServerVersionInfo server) =>
        server.IsRemote && server.Package!.isHidden == AppVersion.IsSandbox && (build.DevStand == "" || IsSameName(build.DevStand, server.ClusterName));

    static bool IsSameName(string wanted, string? name) => wanted.Equals(name, StringComparison.OrdinalIgnoreCase);
}
