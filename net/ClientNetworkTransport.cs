using System.Net.WebSockets;

namespace Corvane;

/// <summary>The connection to a remote server, over a web socket. It can be opened several times, one after another.</summary>
/// <remarks>
/// <para>The other parts of this class describe what a server announces before a client connects: its stands, packages and maintenance.</para>
/// <para>If the connection is lost, the exception has no inner one: the client would mistake some of them for problems with the player's files.</para>
/// </remarks>
/// <typeparam name="TProperties">The type of the properties that a server announces for each package. Only the announcement uses it.</typeparam>
public sealed partial class ClientNetworkTransport<TProperties>(string serverUrl, string? statisticsUrl, string slPackageId, bool useFallbackUnsecured = false)
    : ITransportProtocol where TProperties : class
{
    /// <summary>The bytes that are sent for a message that is null.</summary>
    static readonly byte[] EmptyMessage = new byte[4];

    /// <summary>The current web socket. Null until <see cref="Connect"/> is called.</summary>
    IClientTransport? _transport;

    public string serverUrl { get; private set; } = serverUrl;
    public string? statisticsUrl { get; private set; } = statisticsUrl;
    public string? statisticsUrlAuthToken => null;
    public string slPackageId { get; private set; } = slPackageId;
    public bool connected => _transport is { State: ETransportState.Open };

    /// <summary>Replaces the server's addresses and the id of its shared-logic package. They apply from the next call of <see cref="Connect"/>.</summary>
    public void InitUrls(string serverUrl, string? statisticsUrl, string slPackageId)
    {
        this.serverUrl = serverUrl;
        this.statisticsUrl = statisticsUrl;
        this.slPackageId = slPackageId;
    }

    public Task Connect()
    {
        _transport?.Shutdown();
        _transport = ClientTransportFactory.CreateTransport(ETransportProtocol.WebSocket, serverUrl, useFallbackUnsecured);
        return _transport.Connect(CancellationToken.None);
    }

    public async Task Send(SharedMessage? message)
    {
        var transport = Opened;
        try
        {
            await transport.Send(Write(message), CancellationToken.None).ConfigureAwait(false);
        }
        catch (WebSocketException)
        {
            throw new UnexpectedDisconnectException();
        }
    }

    /// <summary>Waits for the next message. Returns null if the server has sent a frame without one.</summary>
    public async Task<SharedMessage?> Receive()
    {
        var transport = Opened;
        try
        {
            using var frame = await transport.Receive(CancellationToken.None).ConfigureAwait(false);
            return Helpers.DeserializeSharedMessage(new MemoryStream(frame.Data!));
        }
        catch (WebSocketException)
        {
            throw new UnexpectedDisconnectException();
        }
    }

    public Task Close() => _transport?.Disconnect(CancellationToken.None) ?? Task.CompletedTask;

    IClientTransport Opened => _transport ?? throw new InvalidOperationException("The connection was never opened");

    static byte[] Write(SharedMessage? message)
    {
        if (message == null)
            return EmptyMessage;
        using var frame = new MemoryStream();
        Helpers.SerializeSharedMessage(message, frame);
        return frame.ToArray();
    }
}
