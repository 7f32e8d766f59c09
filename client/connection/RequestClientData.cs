namespace Corvane;

/// <summary>What the connection remembers of a request.</summary>
public sealed class RequestClientData : IRequesClientData
{
    public int clientRequestId { get; internal set; }
    public SharedMessage? offlineResponse { get; internal set; }
    public bool executedOffline { get; internal set; }
}
