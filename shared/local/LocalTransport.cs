using System.Threading.Channels;

namespace Corvane;

/// <summary>One end of the connection between the client and the server in the same process.</summary>
/// <remarks>Messages are converted to the same bytes as for a connection over the network.</remarks>
public sealed class LocalTransport : ITransportProtocol, IDisposable
{
    readonly bool _server;

    /// <summary>The connections that the client has opened and the server hasn't accepted yet.</summary>
    readonly Channel<LocalConnection> _opened;

    volatile LocalConnection? _connection;

    LocalTransport(bool server, string slPackageId, Channel<LocalConnection> opened)
    {
        _server = server;
        this.slPackageId = slPackageId;
        _opened = opened;
    }

    public bool connected => _connection is { IsOpen: true };

    public string slPackageId { get; }

    public string? statisticsUrl => null;
    public string? statisticsUrlAuthToken => null;

    public static (LocalTransport client, LocalTransport server) CreatePair()
    {
        string id = UniqueId.NewUuid();
        var opened = Channel.CreateUnbounded<LocalConnection>();
        return (new(server: false, id, opened), new(server: true, id, opened));
    }

    /// <summary>On the client, opens a new connection. On the server, waits for a connection if there is none.</summary>
    public async Task Connect()
    {
        if (!_server)
            Open();
        else if (!connected)
            _connection = await Next(_opened.Reader);
    }

    public Task Send(SharedMessage message)
    {
        using var frame = new MemoryStream();
        Helpers.SerializeSharedMessage(message, frame);
        SendFrame(frame.ToArray());
        return Task.CompletedTask;
    }

    /// <summary>Sends a frame. If the connection is closed, the frame is lost.</summary>
    internal void SendFrame(byte[] frame) => _connection?.Outgoing(_server).TryWrite(frame);

    public async Task<SharedMessage?> Receive()
    {
        var connection = _connection ?? throw new UnexpectedDisconnectException();
        return Helpers.DeserializeSharedMessage(new MemoryStream(await Next(connection.Incoming(_server))));
    }

    public Task Close()
    {
        _connection?.Close();
        return Task.CompletedTask;
    }

    /// <summary>Closes the client's end for good, so that the server stops waiting for another connection.</summary>
    public void Dispose()
    {
        _opened.Writer.TryComplete();
        _connection?.Close();
    }

    void Open()
    {
        _connection?.Close();
        var connection = new LocalConnection();
        if (!_opened.Writer.TryWrite(connection))
            throw new UnexpectedDisconnectException();
        _connection = connection;
    }

    static async Task<T> Next<T>(ChannelReader<T> reader) =>
        await reader.WaitToReadAsync() && reader.TryRead(out var next) ? next : throw new UnexpectedDisconnectException();
}
