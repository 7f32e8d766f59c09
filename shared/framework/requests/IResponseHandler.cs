namespace Corvane;

/// <summary>A runtime extender that writes or reads additional data in responses of type <typeparamref name="T"/>.</summary>
public interface IResponseHandler<in T>
{
    /// <summary>Writes to the response on the server, before an asynchronous request fills it.</summary>
    void PerformRequest(T response);

    /// <summary>Reads the response on the client, after it has arrived.</summary>
    void PerformResponse(T response);
}
