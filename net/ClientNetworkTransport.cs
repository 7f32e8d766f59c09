using System.Net.WebSockets;

namespace Corvane;

/// <summary>The connection to a remote server. It can be opened several times, one after another.</summary>
/// <typeparam name="TProperties">The type of the properties that a server announces for each package.</typeparam>
public sealed partial class ClientNetworkTransport<TProperties>(string serverUrl, string? statisticsUrl, string slPackageId, bool useFallbackUnsecured = false)
    : ITransportProtocol where TProperties : class
{
    /// <summary>The bytes that are sent for a message that is null.</summary>
    static readonly byte[] EmptyMessage = new byte[4];

    IClientTransport? _transport;

    public string serverUrl { get; private set; } = serverUrl;
    public string? statisticsUrl { get; private set; } = statisticsUrl;
    public string? statisticsUrlAuthToken => null;
    public string slPackageId { get; private set; } = slPackageId;
    public bool connected => _transport is { State: ETransportState.Open };

    /// <summary>Sets the server's addresses and the id of its shared-logic package. Call this before <see cref="Connect"/>.</summary>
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
        var transport = _transport ?? throw new InvalidOperationException("The connection was never opened");
        try
        {
            await transport.Send(Write(message), CancellationToken.None).ConfigureAwait(false);
        }
        catch (WebSocketException)
        {
            throw new UnexpectedDisconnectException();
        }
    }

    public async Task<SharedMessage?> Receive()
    {
        var transport = _transport ?? throw new InvalidOperationException("The connection was never opened");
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

    static byte[] Write(SharedMessage? message)
    {
        if (message == null)
            return EmptyMessage;
        using var frame = new MemoryStream();
        Helpers.SerializeSharedMessage(message, frame);
        return frame.ToArray();
    }
}
