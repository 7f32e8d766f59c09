namespace Corvane;

/// <summary>Sends and receives binary messages over one connection.</summary>
public interface ITransport
{
    ETransportState State { get; }

    /// <summary>Sends a complete message.</summary>
    Task Send(ArraySegment<byte> message, CancellationToken cancel);

    /// <summary>Closes the connection after telling the other side. Never throws.</summary>
    Task Disconnect(CancellationToken cancel);

    /// <summary>Waits for the next complete message and returns it.</summary>
    Task<ReceiveResult> Receive(CancellationToken cancel);

    /// <summary>Waits for the next complete message and writes it to a stream.</summary>
    Task Receive(Stream output, CancellationToken cancel);

    /// <summary>Ends the connection immediately, without telling the other side. It can't be opened again.</summary>
    void Shutdown();
}
