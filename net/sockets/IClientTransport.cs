namespace Corvane;

public interface IClientTransport : ITransport
{
    /// <summary>The interval at which both sides confirm that the connection still works while no messages are sent.</summary>
    TimeSpan KeepAliveTimeout { get; set; }

    Task Connect(CancellationToken cancel);
}
