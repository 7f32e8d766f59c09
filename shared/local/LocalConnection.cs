using System.Threading.Channels;

namespace Corvane;

/// <summary>
/// One connection between the two ends of a <see cref="LocalTransport"/>: the frames that each has sent and the other
/// has yet to read.
/// </summary>
/// <remarks>
/// Every connection has queues of its own, so nothing that comes late from an old one reaches the next. The queues never
/// run a waiting reader on the sender's thread.
/// </remarks>
sealed class LocalConnection
{
    readonly Channel<byte[]> _toServer = Channel.CreateUnbounded<byte[]>();
    readonly Channel<byte[]> _toClient = Channel.CreateUnbounded<byte[]>();

    volatile bool _closed;

    public bool IsOpen => !_closed;

    public ChannelReader<byte[]> Incoming(bool server) => (server ? _toServer : _toClient).Reader;

    public ChannelWriter<byte[]> Outgoing(bool server) => (server ? _toClient : _toServer).Writer;

    /// <summary>Closes both directions. What was sent before can still be read: the last frame often says why.</summary>
    public void Close()
    {
        _closed = true;
        _toServer.Writer.TryComplete();
        _toClient.Writer.TryComplete();
    }
}
