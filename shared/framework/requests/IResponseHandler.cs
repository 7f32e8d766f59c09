namespace Corvane;

/// <summary>A runtime extender that adds to the answers of type <typeparamref name="T"/>, or takes from them.</summary>
public interface IResponseHandler<in T>
{
    /// <summary>On the server, before the request is processed.</summary>
    void PerformRequest(T response);

    /// <summary>On the client, when the answer has arrived.</summary>
    void PerformResponse(T response);
}
