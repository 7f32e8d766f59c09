using System.Net.WebSockets;
using System.Security.Authentication;

namespace Corvane;

/// <summary>One WebSocket connection to a server, with a binary message for each frame of the protocol.</summary>
/// <remarks>
/// Messages are put together on worker threads: on the main thread each piece of a large one would cost a frame.
/// </remarks>
public sealed class WebSocketTransport : IClientTransport, IDisposable
{
    const int MAX_POOL_BUFFER_SIZE = 4096;

    static readonly TimeSpan _connectTimeOut = TimeSpan.FromSeconds(10), _keepAlive = TimeSpan.FromSeconds(10);

    /// <summary>A server that is gone without a word doesn't answer a goodbye either.</summary>
    static readonly TimeSpan CloseTimeOut = TimeSpan.FromSeconds(2);

    /// <summary>A cable that is pulled ends no connection. A server may be busy with a request for a while and not answer meanwhile.</summary>
    static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(30);

    readonly Uri _serverUri;
    readonly Uri? _serverFallbackUri;
    ClientWebSocket _websocket = CreateSocket(_keepAlive);
    volatile bool _disposed;

    /// <param name="endpoint">The server's address.</param>
    /// <param name="useFallbackUnsecured">
    /// Old devices can't speak the encryption of today. With this, a server that can't be reached over <c>wss</c> is tried over
    /// <c>ws</c>, where anybody on the way can read the player's login. Never after a refused certificate, which may mean just that.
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
            // A socket connects only once.
            using (var failed = _websocket)
                _websocket = CreateSocket(failed.Options.KeepAliveInterval);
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
            // A cancelled read would end the whole connection, so it is left to end by itself.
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
            // Whoever still waits for a message learns from this that none will come.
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

    static ClientWebSocket CreateSocket(TimeSpan keepAlive) =>
        new() { Options = { KeepAliveInterval = keepAlive, KeepAliveTimeout = LongestSilence } };

    static bool IsRefusedCertificate(Exception? failure)
    {
        while (failure is not (null or AuthenticationException))
            failure = failure.InnerException;
        return failure != null;
    }
}
