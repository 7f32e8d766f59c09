using Corvane.Network;

namespace Corvane;

/// <summary>Extension methods that send requests: <c>await new Recipes.CollectRecipe { … }</c>.</summary>
/// <remarks>This class is in the outermost namespace, so that requests can be awaited everywhere without a using directive.</remarks>
public static class RequestClientExtensions
{
    /// <summary>Sends the request if it hasn't been sent yet. Without a connection, the request fails.</summary>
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

    /// <summary>Makes <c>await</c> send the request. The code continues when the client knows the result, which is usually immediately.</summary>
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

    /// <summary>Sends the request and waits for the server's response, even if the client can predict the result.</summary>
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
