namespace Corvane.Network;

/// <summary>The data that the connection stores about one request.</summary>
public sealed class RequestClientData : IRequesClientData
{
    public int clientRequestId { get; internal set; }
    public SharedMessage? offlineResponse { get; internal set; }
    public bool executedOffline { get; internal set; }

    /// <summary>The time when this object was created, on <see cref="Clock.Now"/>. The device's clock isn't used, because the player can change it.</summary>
    public double createTime { get; } = App.Clock.Now;

    /// <summary>The time at which the message was created, on <see cref="Clock.Now"/>.</summary>
    public double runningTime { get; internal set; }
}
