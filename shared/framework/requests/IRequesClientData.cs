namespace Corvane;

/// <summary>What the client's connection remembers of a request.</summary>
public interface IRequesClientData
{
    int clientRequestId { get; }

    /// <summary>The answer that the client predicted.</summary>
    SharedMessage? offlineResponse { get; }

    /// <summary>The client has run the request itself, or is about to.</summary>
    bool executedOffline { get; }
}
