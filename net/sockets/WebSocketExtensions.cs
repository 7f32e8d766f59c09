/*
 * Translates a WebSocket's state into the transport's own states, which WebSocketTransport checks
 * before each Send or Receive.
 */
using System.ComponentModel;
using System.Net.WebSockets;

namespace Corvane;

public static class WebSocketExtensions
{
    /// <summary>
    /// Null counts as never opened. CloseReceived already gives Closing, so Send throws then, while
    /// Disconnect can still answer the server.
    /// </summary>
    public static ETransportState TransportState(this WebSocket? socket) => socket?.State switch
    {
        null or WebSocketState.None => ETransportState.None,
        WebSocketState.Connecting => ETransportState.Connecting,
        WebSocketState.Open => ETransportState.Open,
        WebSocketState.CloseSent or WebSocketState.CloseReceived => ETransportState.Closing,
        WebSocketState.Closed or WebSocketState.Aborted => ETransportState.Closed,
        { } other => throw new InvalidEnumArgumentException(nameof(socket), (int)other, typeof(WebSocketState)),
    };
}
