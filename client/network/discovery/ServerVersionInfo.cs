using PackageInfo = Corvane.ClientNetworkTransport<Corvane.CorvanePackageProperties>.PackageInfo;
using StandInfo = Corvane.ClientNetworkTransport<Corvane.CorvanePackageProperties>.StandInfo;

namespace Corvane.Network;

/// <summary>A server that the game may play on: a stand and one of the packages that run there.</summary>
public sealed class ServerVersionInfo
{
    public StandInfo? Cluster { get; init; }

    /// <summary>The server inside the game has none.</summary>
    public PackageInfo? Package { get; init; }

    public ServerType ServerType { get; init; }

    /// <summary>The server's clock when it told about itself.</summary>
    public long ServerUnixTime { get; init; }

    public bool IsRemote => ServerType == ServerType.Remote;

    /// <summary>The version of the client that it serves.</summary>
    public string? Version => IsRemote ? Package?.version?.value : AppVersion.App.Version;

    public int Pipeline => Package?.version?.pipeline ?? 0;

    /// <summary>It was made together with this client.</summary>
    public bool IsSameBuild => IsRemote && Pipeline == AppVersion.App.Pipeline;

    /// <summary>Names the asset bundles to play with.</summary>
    public string? BundlesHash => !IsRemote || (IsSameBuild && string.IsNullOrEmpty(Bundles)) ? AppVersion.App.EmbedBundlesHash : Bundles;

    /// <summary>It announces a configuration. The server inside the game has the game's own.</summary>
    public bool IsValidConfig => !IsRemote || Package?.properties?.CONFIG is { Length: > 0 } || Package?.properties?.CONFIG == SharedLogicCore.Instance?.ConfigHash;

    public string ShortName => IsRemote ? $"{Version}#{Pipeline} {Package?.version?.alias}" : ClusterName;

    /// <summary>For the developers' console.</summary>
    public string Name => $"[<color=green>{ClusterName}</color>]" + (IsRemote ? $" {ShortName}" : "");

    public string ClusterName => IsRemote ? Cluster?.name ?? "" : ServerType.ToString();

    bool IsInMaintenance => Cluster?.IsActiveMaintenanceAt(ServerUnixTime) == true || Package?.IsActiveMaintenanceAt(ServerUnixTime) == true;

    string? Bundles => Package?.properties?.BUNDLE_HASH;

    /// <summary>Fails when nobody can play there now.</summary>
    public void ValidateServerVersion()
    {
        if (!IsRemote)
            return;
        if (Package == null || Cluster == null)
            throw new SharedLogicException(ErrorType.UpdateRequired);
        if (IsInMaintenance)
            throw new SharedLogicException(ErrorType.Maintenance);
    }
}
