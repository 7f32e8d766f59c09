namespace Corvane.Network;

/// <summary>What the connection remembers of a request.</summary>
public sealed class RequestClientData : IRequesClientData
{
    public int clientRequestId { get; internal set; }
    public SharedMessage? offlineResponse { get; internal set; }
    public bool executedOffline { get; internal set; }

    /// <summary>By the app's clock, like <see cref="runningTime"/>: the player may set that of the device.</summary>
    public double createTime { get; } = App.Clock.Now;

    /// <summary>When its message was made.</summary>
    public double runningTime { get; internal set; }
}
