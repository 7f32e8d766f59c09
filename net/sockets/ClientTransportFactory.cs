using System.ComponentModel;

namespace Corvane;

public static class ClientTransportFactory
{
    /// <summary>Creates a connection that isn't open yet.</summary>
    /// <param name="protocol">The network protocol.</param>
    /// <param name="endpoint">The address of the server.</param>
    /// <param name="useFallbackUnsecured">Whether to try an unencrypted connection if the encrypted one fails. See <see cref="WebSocketTransport"/>.</param>
    public static IClientTransport CreateTransport(ETransportProtocol protocol, string endpoint, bool useFallbackUnsecured = false) => protocol switch
    {
        ETransportProtocol.WebSocket => new WebSocketTransport(endpoint, useFallbackUnsecured),
        _ => throw new InvalidEnumArgumentException(nameof(protocol), (int)protocol, typeof(ETransportProtocol)),
    };
}
