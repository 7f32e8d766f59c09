namespace Corvane;

public sealed partial class ClientNetworkTransport<TProperties>
{
    /// <summary>A build of the shared logic that runs on a stand, which is a set of servers.</summary>
    public sealed class PackageInfo : Maintenance
    {
        /// <summary>The id of this build of the shared logic. Requests to the server contain it as <see cref="MessageRoute.VersionId"/>.</summary>
        public string? id { get; init; }

        public string? name { get; init; }
        public PackageVersion? version { get; init; }
        public TProperties? properties { get; init; }

        /// <summary>Whether the package is only for clients in sandbox mode, which use no others. Developers can choose any package.</summary>
        public bool isHidden { get; init; }
    }

    /// <summary>The build number of a <see cref="PackageInfo"/>, and the version of the game that it supports.</summary>
    public sealed class PackageVersion
    {
        public string? prefix { get; init; }

        /// <summary>The version of the game that a client must have to use the package.</summary>
        public string? value { get; init; }

        /// <summary>The number of the build.</summary>
        public int pipeline { get; init; }

        public string? alias { get; init; }

        public override string ToString() => (string.IsNullOrEmpty(alias) ? "" : alias + ":") + $"{prefix}-{value}#{pipeline}";
    }
}
