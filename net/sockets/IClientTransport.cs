namespace Corvane;

public interface IClientTransport : ITransport
{
    /// <summary>How often both sides hear from each other when there is nothing to say.</summary>
    TimeSpan KeepAliveTimeout { get; set; }

    Task Connect(CancellationToken cancel);
}
