namespace Corvane;

/// <summary>A runtime extender that writes or reads additional data in responses of type <typeparamref name="T"/>.</summary>
public interface IResponseHandler<in T>
{
    /// <summary>Writes the additional data on the server, before an asynchronous request fills the response.</summary>
    void PerformRequest(T response);

    /// <summary>Reads the additional data on the client, after the response has arrived.</summary>
    void PerformResponse(T response);
}
