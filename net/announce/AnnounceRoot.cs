namespace Corvane;

public sealed partial class ClientNetworkTransport<TProperties>
{
    /// <summary>What a cluster tells about its servers.</summary>
    public sealed class AnnounceRoot
    {
        public StandInfo[]? stands { get; init; }

        /// <summary>The announcing server's clock, by which maintenance is judged: the player's may be wrong.</summary>
        public long serverUnixTime { get; init; }
    }
}
