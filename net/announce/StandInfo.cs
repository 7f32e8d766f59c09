namespace Corvane;

public sealed partial class ClientNetworkTransport<TProperties>
{
    /// <summary>A server deployment.</summary>
    public sealed class StandInfo : Maintenance
    {
        public string? name { get; init; }
        public EndpointInfo[]? endpoints { get; init; }

        /// <summary>Several versions of the game can run side by side.</summary>
        public PackageInfo[]? versions { get; init; }

        public string? GetGameEndpoint() => GetEndpoint("game");

        public string? GetStatisticEndpoint() => GetEndpoint("statistic");

        public string? GetEndpoint(string type) => endpoints?.FirstOrDefault(endpoint => endpoint.name == type)?.route;
    }

    /// <summary>One of the addresses of a stand.</summary>
    public sealed class EndpointInfo
    {
        /// <summary>What it is for.</summary>
        public string? name { get; init; }

        public string? route { get; init; }
    }
}
