using System.Net.WebSockets;
using System.Security.Authentication;

namespace Corvane;

/// <summary>A WebSocket connection to a server. Each message is one binary WebSocket message.</summary>
/// <remarks>Messages are received on worker threads. On the main thread, each part of a large message would take a whole frame.</remarks>
public sealed class WebSocketTransport : IClientTransport, IDisposable
{
    const int MAX_POOL_BUFFER_SIZE = 4096;

    static readonly TimeSpan _connectTimeOut = TimeSpan.FromSeconds(10), _keepAlive = TimeSpan.FromSeconds(10), _longestSilence = TimeSpan.FromSeconds(30);

    /// <summary>The maximum time to wait for the server's answer when closing the connection. A server that is gone doesn't answer.</summary>
    static readonly TimeSpan CloseTimeOut = TimeSpan.FromSeconds(2);

    readonly Uri _serverUri;
    readonly Uri? _serverFallbackUri;
    ClientWebSocket _websocket = CreateSocket(_keepAlive, _longestSilence);
    volatile bool _disposed;

    /// <param name="endpoint">The address of the server.</param>
    /// <param name="useFallbackUnsecured">
    /// Whether to try the unencrypted protocol <c>ws</c> if <c>wss</c> fails, for old devices that don't know today's encryption.
    /// Others in the network can then read the player's login. If the server's certificate was refused, this isn't tried,
    /// because an attacker may be intercepting the connection.
    /// </param>
    public WebSocketTransport(string endpoint, bool useFallbackUnsecured = false)
    {
        _serverUri = new(endpoint);
        if (useFallbackUnsecured && _serverUri.Scheme == Uri.UriSchemeWss)
            _serverFallbackUri = new UriBuilder(_serverUri) { Scheme = Uri.UriSchemeWs, Port = 80 }.Uri;
    }

    public ETransportState State => _websocket.TransportState();

    public TimeSpan KeepAliveTimeout
    {
        get => Socket.Options.KeepAliveInterval;
        set => Socket.Options.KeepAliveInterval = value;
    }

    /// <summary>The time without an answer after which the connection counts as lost. Set it before the connection is opened.</summary>
    /// <remarks>Without this limit, a pulled cable would go unnoticed. The time is this long because a busy server may not answer for a while.</remarks>
    public TimeSpan LongestSilence
    {
        get => Socket.Options.KeepAliveTimeout;
        set => Socket.Options.KeepAliveTimeout = value;
    }

    ClientWebSocket Socket
    {
        get
        {
            ObjectDisposedException.ThrowIf(_disposed, this);
            return _websocket;
        }
    }

    ClientWebSocket OpenSocket =>
        Socket.TransportState() == ETransportState.Open ? _websocket : throw new WebSocketException(WebSocketError.ConnectionClosedPrematurely);

    public async Task Connect(CancellationToken cancel)
    {
        try
        {
            await Open(_serverUri, cancel).ConfigureAwait(false);
        }
        catch (WebSocketException failure) when (_serverFallbackUri != null && !IsRefusedCertificate(failure))
        {
            // A socket can try to connect only once, so the second attempt needs a new socket.
            using (var failed = _websocket)
                _websocket = CreateSocket(failed.Options.KeepAliveInterval, failed.Options.KeepAliveTimeout);
            await Open(_serverFallbackUri, cancel).ConfigureAwait(false);
        }
    }

    public Task Send(ArraySegment<byte> message, CancellationToken cancel) =>
        OpenSocket.SendAsync(message, WebSocketMessageType.Binary, endOfMessage: true, cancel);

    public async Task<ReceiveResult> Receive(CancellationToken cancel)
    {
        using var message = new MemoryStream();
        await Receive(message, cancel).ConfigureAwait(false);
        return new(message.ToArray());
    }

    public async Task Receive(Stream output, CancellationToken cancel)
    {
        var socket = OpenSocket;
        byte[] buffer = new byte[MAX_POOL_BUFFER_SIZE];
        ValueWebSocketReceiveResult chunk;
        do
        {
            // The read isn't cancelled, because that would end the whole connection.
            chunk = await socket.ReceiveAsync(buffer.AsMemory(), CancellationToken.None).ConfigureAwait(false);
            if (chunk.MessageType == WebSocketMessageType.Close)
                throw new WebSocketException(WebSocketError.ConnectionClosedPrematurely);
            await output.WriteAsync(buffer.AsMemory(0, chunk.Count), cancel).ConfigureAwait(false);
            cancel.ThrowIfCancellationRequested();
        }
        while (!chunk.EndOfMessage);
    }

    public async Task Disconnect(CancellationToken cancel)
    {
        if (_disposed || _websocket.State is not (WebSocketState.Open or WebSocketState.CloseReceived))
            return;
        try
        {
            using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancel);
            limit.CancelAfter(CloseTimeOut);
            await _websocket.CloseAsync(WebSocketCloseStatus.NormalClosure, "", limit.Token).ConfigureAwait(false);
        }
        catch (Exception)
        {
            // Makes a Receive that is still waiting throw an exception.
            _websocket.Abort();
        }
    }

    public void Shutdown() => Dispose();

    public void Dispose()
    {
        if (_disposed)
            return;
        _disposed = true;
        _websocket.Abort();
        _websocket.Dispose();
    }

    async Task Open(Uri server, CancellationToken cancel)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        limit.CancelAfter(_connectTimeOut);
        try
        {
            await Socket.ConnectAsync(server, limit.Token).ConfigureAwait(false);
        }
        catch (Exception failure) when (limit.IsCancellationRequested && !cancel.IsCancellationRequested)
        {
            throw new WebSocketException(WebSocketError.Faulted, $"The server hasn't answered within {_connectTimeOut.TotalSeconds} seconds", failure);
        }
    }

    static ClientWebSocket CreateSocket(TimeSpan keepAlive, TimeSpan longestSilence) =>
        new() { Options = { KeepAliveInterval = keepAlive, KeepAliveTimeout = longestSilence } };

    static bool IsRefusedCertificate(Exception? failure)
    {
        while (failure is not (null or AuthenticationException))
            failure = failure.InnerException;
        return failure != null;
    }
}
