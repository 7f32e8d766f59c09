using System.Diagnostics.CodeAnalysis;
using System.Net.WebSockets;

namespace Corvane;

/// <summary>The connection to a remote server, over a web socket. It can be opened several times, one after another.</summary>
/// <remarks>The other parts of this class describe what a server announces before a client connects: its stands, packages and maintenance.</remarks>
/// <typeparam name="TProperties">The type of the properties that a server announces for each package. Only the announcement uses it.</typeparam>
public sealed partial class ClientNetworkTransport<TProperties> : ITransportProtocol where TProperties : class
{
    /// <summary>The bytes that are sent for a message that is null.</summary>
    static readonly byte[] EmptyMessage = new byte[4];

    readonly bool _useFallbackUnsecured;

    /// <summary>The current web socket. Null until <see cref="Connect"/> is called.</summary>
    IClientTransport? _transport;

    /// <inheritdoc cref="InitUrls"/>
    /// <param name="useFallbackUnsecured">Whether to try an unencrypted connection if the encrypted one fails. See <see cref="WebSocketTransport"/>.</param>
    public ClientNetworkTransport(string serverUrl, string? statisticsUrl, string slPackageId, bool useFallbackUnsecured = false)
    {
        InitUrls(serverUrl, statisticsUrl, slPackageId);
        _useFallbackUnsecured = useFallbackUnsecured;
    }

    public string serverUrl { get; private set; }
    public string? statisticsUrl { get; private set; }
    public string? statisticsUrlAuthToken => null;
    public string slPackageId { get; private set; }
    public bool connected => _transport is { State: ETransportState.Open };

    /// <summary>Sets the server's addresses and package. Only <paramref name="serverUrl"/> waits for the next call of <see cref="Connect"/>.</summary>
    /// <param name="serverUrl">The address for messages.</param>
    /// <param name="statisticsUrl">The address for analytics events while the player isn't logged in, or null if there is none.</param>
    /// <param name="slPackageId">The id of the server's shared-logic package.</param>
    [MemberNotNull(nameof(serverUrl), nameof(slPackageId))]
    public void InitUrls(string serverUrl, string? statisticsUrl, string slPackageId)
    {
        this.serverUrl = serverUrl;
        this.statisticsUrl = statisticsUrl;
        this.slPackageId = slPackageId;
    }

    public Task Connect()
    {
        _transport?.Shutdown();
        _transport = ClientTransportFactory.CreateTransport(ETransportProtocol.WebSocket, serverUrl, _useFallbackUnsecured);
        return _transport.Connect(CancellationToken.None);
    }

    public Task Send(SharedMessage? message) => Run(transport => transport.Send(Write(message), CancellationToken.None));

    /// <summary>Waits for the next message. Returns null if the server has sent a frame without one.</summary>
    public async Task<SharedMessage?> Receive()
    {
        using var frame = new MemoryStream();
        await Run(transport => transport.Receive(frame, CancellationToken.None)).ConfigureAwait(false);
        return Helpers.DeserializeSharedMessage(frame);
    }

    public Task Close() => _transport?.Disconnect(CancellationToken.None) ?? Task.CompletedTask;

    /// <summary>Sends or receives something over the current web socket.</summary>
    /// <exception cref="UnexpectedDisconnectException">The connection is lost. A silent server can cause an OperationCanceledException instead.</exception>
    async Task Run(Func<IClientTransport, Task> operation)
    {
        var transport = _transport ?? throw new InvalidOperationException("The connection was never opened");
        try
        {
            await operation(transport).ConfigureAwait(false);
        }
        catch (WebSocketException)
        {
            // Leaves out the cause. It can contain an IOException, which the client would report as a problem with the player's disk.
            throw new UnexpectedDisconnectException();
        }
    }

    static byte[] Write(SharedMessage? message)
    {
        if (message == null)
            return EmptyMessage;
        using var frame = new MemoryStream();
        Helpers.SerializeSharedMessage(message, frame);
        return frame.ToArray();
    }
}
