namespace Corvane;

/// <summary>A request that returns a <typeparamref name="TResult"/>.</summary>
/// <remarks>
/// The client always reads the response from a reply, even if it has created the response itself as a prediction. So both kinds behave the same.
/// <see cref="FinishResponse"/> adds the response to a server's reply, and <see cref="PerformOffline"/> to a predicted one.
/// </remarks>
public abstract class RequestBase<TResult> : RequestBase where TResult : Response
{
    /// <summary>The response. Null until the request has been predicted or the server has replied.</summary>
    [NonSerialized] public TResult? Response;

    /// <summary>Runs the request as a prediction, and adds the response to the predicted reply.</summary>
    public override void PerformOffline(SharedMessage request, SharedMessage reply)
    {
        base.PerformOffline(request, reply); // Sets Response, because all requests that can be predicted call CreateResponse.
        reply.Data = Serialization.Serialize(Response).ToByteArray();
    }

    /// <summary>Reads the response from the reply, and completes the request.</summary>
    public override void Success(Profile? profile, SharedMessage reply)
    {
        Response = Serialization.Deserialize<TResult>(reply.Data!.ToByteBuffer());
        base.Success(profile, reply);
        if (profile == null)
            return;
        foreach (var handler in profile.Extenders<IResponseHandler<TResult>>())
            handler.PerformResponse(Response!);
    }

    /// <summary>Returns the response. If the request has failed, throws its exception.</summary>
    public new TResult GetResult()
    {
        ThrowOnError();
        return Response!;
    }

    /// <summary>Creates the response, and runs the request, which fills it.</summary>
    protected void CreateResponse(Action<TResult> run)
    {
        Response = New<TResult>.Create();
        Response.ResponsePreProcess();
        run(Response);
        FinishResponse(Response);
    }

    /// <summary>Completes the response after the request has filled it. On a server, also adds it to the reply.</summary>
    protected static void FinishResponse(TResult response)
    {
        response.ResponsePostProcess();
        if (ProfileScope.Current is { } scope)
            scope.response = Serialization.Serialize(response);
    }
}
