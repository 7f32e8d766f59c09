namespace Corvane;

public sealed partial class ClientNetworkTransport<TProperties>
{
    /// <summary>A build of the shared logic that runs on a stand.</summary>
    public sealed class PackageInfo : Maintenance
    {
        /// <summary>Messages to the server name it.</summary>
        public string? id { get; init; }

        public string? name { get; init; }
        public PackageVersion? version { get; init; }
        public TProperties? properties { get; init; }

        /// <summary>Only for clients in sandbox mode, which see no others.</summary>
        public bool isHidden { get; init; }
    }

    /// <summary>Which clients a package serves.</summary>
    public sealed class PackageVersion
    {
        public string? prefix { get; init; }

        /// <summary>The client's own version must be the same.</summary>
        public string? value { get; init; }

        /// <summary>The number of the build.</summary>
        public int pipeline { get; init; }

        public string? alias { get; init; }

        public override string ToString() => (string.IsNullOrEmpty(alias) ? "" : alias + ":") + $"{prefix}-{value}#{pipeline}";
    }
}
