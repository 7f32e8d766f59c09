using System.Net.Sockets;
using System.Net.WebSockets;

namespace Corvane.Network;

/// <summary>An exception that has ended the connection to the server.</summary>
sealed record ConnectionFailure(Exception Cause)
{
    /// <summary>The failure as an error of the protocol, or null if it had another cause, such as a fault in the code.</summary>
    public SharedLogicException? Error { get; } = Cause switch
    {
        // A socket that is closed cancels everything that still waits for it.
        WebSocketException or SocketException or OperationCanceledException => new UnexpectedDisconnectException(),
        _ => Cause as SharedLogicException
    };

    public ErrorType Type => Error?.errorType ?? ErrorType.UnknownException;

    /// <summary>Whether the game is outdated or the player has logged in on another device. Neither is a fault of the code.</summary>
    public bool IsNormal => Type is ErrorType.UpdateRequired or ErrorType.ConcurrentConnection;
}
