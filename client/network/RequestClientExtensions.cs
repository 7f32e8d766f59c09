using Corvane.Network;

namespace Corvane;

/// <summary>How the client sends a request: <c>await new Recipes.CollectRecipe { … }</c>.</summary>
/// <remarks>It lies in the outermost namespace, so that a request can be awaited everywhere without a using.</remarks>
public static class RequestClientExtensions
{
    /// <summary>Sends it, unless it was sent already. Without a connection it fails.</summary>
    public static void Run(this RequestBase request)
    {
        if (request.state != RequestState.None)
            return;
        request.SetState(RequestState.InQueue);
        if (Connection.Current is { } connection)
            connection.Call(request);
        else
            request.Failure(new SharedLogicException(ErrorType.NoConnection, $"{request.module}.{request.name} needs a connection"));
    }

    /// <summary>Goes on as soon as the client knows the result, which for most requests is at once.</summary>
    public static RequestBase GetAwaiter(this RequestBase request)
    {
        request.Run();
        return request;
    }

    public static RequestBase<TResp> GetAwaiter<TResp>(this RequestBase<TResp> request) where TResp : Response
    {
        request.Run();
        return request;
    }

    /// <summary>Goes on only when the server has answered, also if the client could predict the result.</summary>
    public static async Task WaitForServerApprove(this RequestBase request)
    {
        request.RequireServerApprove();
        await request;
    }

    /// <inheritdoc cref="WaitForServerApprove(RequestBase)"/>
    public static async Task<RequestBase<TResp>> WaitForServerApprove<TResp>(this RequestBase<TResp> request) where TResp : Response
    {
        await WaitForServerApprove((RequestBase)request);
        return request;
    }

    public static RequestClientData Context(this RequestBase request)
    {
        IRequestBaseInternals internals = request;
        return (RequestClientData)(internals.ClientContext ??= new RequestClientData());
    }
}
