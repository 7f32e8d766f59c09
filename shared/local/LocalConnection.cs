using System.Threading.Channels;

namespace Corvane;

/// <summary>
/// One connection between the client's and the server's <see cref="LocalTransport"/>. Keeps the frames that one end has sent
/// and the other hasn't read yet.
/// </summary>
/// <remarks>
/// Each connection has its own queues, so late frames of an old connection can't reach the next one. Waiting
/// readers don't continue on the sender's thread.
/// </remarks>
sealed class LocalConnection
{
    readonly Channel<byte[]> _toServer = Channel.CreateUnbounded<byte[]>();
    readonly Channel<byte[]> _toClient = Channel.CreateUnbounded<byte[]>();

    volatile bool _closed;

    public bool IsOpen => !_closed;

    public ChannelReader<byte[]> Incoming(bool server) => (server ? _toServer : _toClient).Reader;

    public ChannelWriter<byte[]> Outgoing(bool server) => (server ? _toClient : _toServer).Writer;

    /// <summary>
    /// Closes both directions. Frames that were already sent can still be read, because the last one often contains the
    /// error.
    /// </summary>
    public void Close()
    {
        _closed = true;
        _toServer.Writer.TryComplete();
        _toClient.Writer.TryComplete();
    }
}
