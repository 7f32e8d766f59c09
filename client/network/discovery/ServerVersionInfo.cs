using PackageInfo = Corvane.ClientNetworkTransport<Corvane.CorvanePackageProperties>.PackageInfo;
using StandInfo = Corvane.ClientNetworkTransport<Corvane.CorvanePackageProperties>.StandInfo;

namespace Corvane.Network;

/// <summary>A server that the game can use: the built-in one, or a build of the shared logic (package) on a remote set of servers (stand).</summary>
public sealed class ServerVersionInfo
{
    public ServerType ServerType { get; init; }
    public bool IsRemote => ServerType == ServerType.Remote;

    /// <summary>The stand. That of the built-in server has only a name.</summary>
    public StandInfo? Cluster { get; init; }

    /// <summary>The build of the shared logic that runs on the server, or null for the built-in server.</summary>
    public PackageInfo? Package { get; init; }

    /// <summary>The server's time when it was found, as Unix time. It is used instead of the device's clock, which may be wrong.</summary>
    public long ServerUnixTime { get; init; }

    /// <summary>The version of the game that the server supports.</summary>
    public string? Version => IsRemote ? Package?.version?.value : AppVersion.App.Version;

    /// <summary>The number of the package's build, or 0 for the built-in server.</summary>
    public int Pipeline => Package?.version?.pipeline ?? 0;

    /// <summary>Whether a remote server comes from the same build as the client. Always false for the built-in server.</summary>
    public bool IsSameBuild => IsRemote && Pipeline == AppVersion.App.Pipeline;

    /// <summary>Identifies the asset bundles that the game loads for this server.</summary>
    public string? BundlesHash => UsesClientBundles ? AppVersion.App.EmbedBundlesHash : Package?.properties?.BUNDLE_HASH;

    /// <summary>Whether the server says which configuration it uses. Also true for the built-in server, and if the client has no configuration.</summary>
    public bool IsValidConfig => !IsRemote || !string.IsNullOrEmpty(Config) || Config == SharedLogicCore.Instance?.ConfigHash;

    /// <summary>The name of the stand, such as "Main". That of the built-in server is "Embed".</summary>
    public string ClusterName => IsRemote ? Cluster?.name ?? "" : ServerType.ToString();

    /// <summary>The name in logs and reports, such as "1.8.0#1234 alias" or "Embed".</summary>
    public string ShortName => IsRemote ? $"{Version}#{Pipeline} {Package?.version?.alias}" : ClusterName;

    /// <summary>The name in the developers' console, such as "[Main] 1.8.0#1234 alias" or "[Embed]", with markup for its colour.</summary>
    public string Name => $"[<color=green>{ClusterName}</color>]" + (IsRemote ? $" {ShortName}" : "");

    string? Config => Package?.properties?.CONFIG;

    /// <summary>Whether the client's own bundles fit the server, so that it needn't name any.</summary>
    bool UsesClientBundles => !IsRemote || (IsSameBuild && string.IsNullOrEmpty(Package?.properties?.BUNDLE_HASH));

    /// <summary>Throws an exception if the server can't be used, for example because it was under maintenance when it was found.</summary>
    public void ValidateServerVersion()
    {
        if (!IsRemote)
            return;
        if (Package == null || Cluster == null)
            throw new SharedLogicException(ErrorType.UpdateRequired);
        if (Cluster.IsActiveMaintenanceAt(ServerUnixTime) || Package.IsActiveMaintenanceAt(ServerUnixTime))
            throw new SharedLogicException(ErrorType.Maintenance);
    }
}
