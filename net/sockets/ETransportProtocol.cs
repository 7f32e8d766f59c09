/*
 * Selects the transport class that ClientTransportFactory creates; values without one throw there.
 */
namespace Corvane;

public enum ETransportProtocol
{
    WebSocket = 0,
}
