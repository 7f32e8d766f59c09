namespace Corvane;

/// <summary>Carries bytes, message by message, over one connection.</summary>
public interface ITransport
{
    ETransportState State { get; }

    /// <summary>Sends one whole message.</summary>
    Task Send(ArraySegment<byte> message, CancellationToken cancel);

    /// <summary>Says goodbye, and never fails.</summary>
    Task Disconnect(CancellationToken cancel);

    /// <summary>The next whole message.</summary>
    Task<ReceiveResult> Receive(CancellationToken cancel);

    /// <summary>Writes the next whole message to the stream.</summary>
    Task Receive(Stream output, CancellationToken cancel);

    /// <summary>Ends it for good, without a goodbye.</summary>
    void Shutdown();
}
