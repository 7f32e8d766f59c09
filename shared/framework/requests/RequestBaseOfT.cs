namespace Corvane;

/// <summary>A request that returns a <typeparamref name="TResult"/>.</summary>
public abstract class RequestBase<TResult> : RequestBase where TResult : Response
{
    /// <summary>The response, or null until the request is completed.</summary>
    [NonSerialized] public TResult? Response;

    /// <summary>
    /// Runs the request as a prediction and serializes the response, so that the client reads it like one from the
    /// server.
    /// </summary>
    public override void PerformOffline(SharedMessage request, SharedMessage reply)
    {
        base.PerformOffline(request, reply);
        reply.Data = Serialization.Serialize(Response).ToByteArray();
    }

    public override void Success(Profile? profile, SharedMessage reply)
    {
        Response = Serialization.Deserialize<TResult>(reply.Data!.ToByteBuffer());
        base.Success(profile, reply);
        if (profile == null)
            return;
        foreach (var handler in profile.Extenders<IResponseHandler<TResult>>())
            handler.PerformResponse(Response!);
    }

    public new TResult GetResult()
    {
        ThrowOnError();
        return Response!;
    }

    /// <summary>Completes the response after the request has run. On a server, also stores it for the reply to the client.</summary>
    protected static void FinishResponse(TResult response)
    {
        response.ResponsePostProcess();
        if (ProfileScope.Current is { } scope)
            scope.response = Serialization.Serialize(response);
    }
}
