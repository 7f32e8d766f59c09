namespace Corvane;

/// <summary>Carries whole messages between a client and a server.</summary>
public interface ITransportBase
{
    /// <summary>Where events go that the connection can't carry; none where there is no such service.</summary>
    string? statisticsUrl { get; }

    string? statisticsUrlAuthToken { get; }

    Task Connect();

    /// <summary>Ends when the message is handed over, which doesn't tell that it arrives.</summary>
    Task Send(SharedMessage message);

    /// <summary>The next message; none for an empty frame. Once the connection is lost it fails.</summary>
    Task<SharedMessage?> Receive();

    Task Close();
}

/// <summary>The client's way to a server that runs the shared logic.</summary>
public interface ITransportProtocol : ITransportBase
{
    /// <summary>The shared-logic package of the server, which the route of every message names.</summary>
    string slPackageId { get; }
}
