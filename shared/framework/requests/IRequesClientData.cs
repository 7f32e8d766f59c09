namespace Corvane;

/// <summary>The data that the client's connection keeps about a request.</summary>
public interface IRequesClientData
{
    int clientRequestId { get; }

    /// <summary>The response that the client predicted, or null if there is none.</summary>
    SharedMessage? offlineResponse { get; }

    /// <summary>Whether the client predicts the request. Set before the prediction runs.</summary>
    bool executedOffline { get; }
}
