using System.ComponentModel;

namespace Corvane;

public static class ClientTransportFactory
{
    /// <param name="protocol">How to speak to the server.</param>
    /// <param name="endpoint">Its address.</param>
    /// <param name="useFallbackUnsecured">See <see cref="WebSocketTransport"/>.</param>
    public static IClientTransport CreateTransport(ETransportProtocol protocol, string endpoint, bool useFallbackUnsecured = false) => protocol switch
    {
        ETransportProtocol.WebSocket => new WebSocketTransport(endpoint, useFallbackUnsecured),
        _ => throw new InvalidEnumArgumentException(nameof(protocol), (int)protocol, typeof(ETransportProtocol)),
    };
}
