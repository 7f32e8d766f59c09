namespace Corvane;

public sealed partial class ClientNetworkTransport<TProperties>
{
    /// <summary>The announcement of a server to its clients: all stands, and the server's time.</summary>
    public sealed class AnnounceRoot
    {
        public StandInfo[]? stands { get; init; }

        /// <summary>The announcing server's time, in Unix time. Times of maintenance are compared with it, because the player's clock may be wrong.</summary>
        public long serverUnixTime { get; init; }
    }
}
