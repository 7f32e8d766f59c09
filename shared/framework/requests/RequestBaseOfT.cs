namespace Corvane;

/// <summary>A request with a typed answer.</summary>
public abstract class RequestBase<TResult> : RequestBase where TResult : Response
{
    /// <summary>The answer; none until the request is completed.</summary>
    [NonSerialized] public TResult? Response;

    /// <summary>The answer goes through its stored form, so a predicted one is read just like the server's.</summary>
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

    protected static void KeepResponse(TResult response)
    {
        if (ProfileScope.Current is { } scope)
            scope.response = Serialization.Serialize(response);
    }
}
