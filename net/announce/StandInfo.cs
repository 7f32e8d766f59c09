namespace Corvane;

public sealed partial class ClientNetworkTransport<TProperties>
{
    /// <summary>A stand: a set of servers that work together, with their addresses and packages.</summary>
    public sealed class StandInfo : Maintenance
    {
        public string? name { get; init; }
        public EndpointInfo[]? endpoints { get; init; }

        /// <summary>The builds of the shared logic that run on the stand, for different versions of the game.</summary>
        public PackageInfo[]? versions { get; init; }

        public string? GetGameEndpoint() => GetEndpoint("game");

        public string? GetStatisticEndpoint() => GetEndpoint("statistic");

        public string? GetEndpoint(string type) => endpoints?.FirstOrDefault(endpoint => endpoint.name == type)?.route;
    }

    /// <summary>One of the addresses of a stand.</summary>
    public sealed class EndpointInfo
    {
        /// <summary>The purpose of the address, such as "game" or "statistic".</summary>
        public string? name { get; init; }

        public string? route { get; init; }
    }
}
