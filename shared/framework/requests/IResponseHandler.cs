namespace Corvane;

/// <summary>A runtime extender that writes or reads additional data in responses of type <typeparamref name="T"/>.</summary>
public interface IResponseHandler<in T>
{
    /// <summary>Adds data to the response of an asynchronous request. Called on the server before the request runs.</summary>
    void PerformRequest(T response);

    /// <summary>Reads the data that <see cref="PerformRequest"/> has added. Called on the client when the response has arrived.</summary>
    void PerformResponse(T response);
}
