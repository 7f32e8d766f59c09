using System.Net.WebSockets;

namespace Corvane;

/// <summary>The way to a remote server. It can connect again and again.</summary>
/// <typeparam name="TProperties">What a server tells about the packages that run on it.</typeparam>
public sealed partial class ClientNetworkTransport<TProperties>(string serverUrl, string? statisticsUrl, string slPackageId, bool useFallbackUnsecured = false)
    : ITransportProtocol where TProperties : class
{
    /// <summary>What the protocol takes for no message.</summary>
    static readonly byte[] Nothing = new byte[4];

    IClientTransport? _transport;

    public string serverUrl { get; private set; } = serverUrl;
    public string? statisticsUrl { get; private set; } = statisticsUrl;
    public string? statisticsUrlAuthToken => null;
    public string slPackageId { get; private set; } = slPackageId;
    public bool connected => _transport is { State: ETransportState.Open };

    /// <summary>For the next connection.</summary>
    public void InitUrls(string serverUrl, string? statisticsUrl, string slPackageId) =>
        (this.serverUrl, this.statisticsUrl, this.slPackageId) = (serverUrl, statisticsUrl, slPackageId);

    public Task Connect()
    {
        _transport?.Shutdown();
        _transport = ClientTransportFactory.CreateTransport(ETransportProtocol.WebSocket, serverUrl, useFallbackUnsecured);
        return _transport.Connect(CancellationToken.None);
    }

    public async Task Send(SharedMessage? message)
    {
        var transport = _transport ?? throw new InvalidOperationException("Connect first");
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
        var transport = _transport ?? throw new InvalidOperationException("Connect first");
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
            return Nothing;
        using var frame = new MemoryStream();
        Helpers.SerializeSharedMessage(message, frame);
        return frame.ToArray();
    }
}
