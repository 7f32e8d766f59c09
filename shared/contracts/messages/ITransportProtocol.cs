namespace Corvane;

/// <summary>Transfers whole messages between a client and a server.</summary>
public interface ITransportBase
{
    /// <summary>The address for analytics events while the player isn't logged in. If it is null, the events wait for the login.</summary>
    string? statisticsUrl { get; }

    string? statisticsUrlAuthToken { get; }

    Task Connect();

    /// <summary>Sends a message. The task ends when the message is handed over to the network, not when it arrives.</summary>
    Task Send(SharedMessage message);

    /// <summary>Waits for the next message. Returns null for an empty frame, and throws if the connection is lost.</summary>
    Task<SharedMessage?> Receive();

    Task Close();
}

/// <summary>The client's connection to a server that runs the shared logic.</summary>
public interface ITransportProtocol : ITransportBase
{
    /// <summary>The id of the server's shared-logic package. It is part of the route of every request.</summary>
    string slPackageId { get; }
}
