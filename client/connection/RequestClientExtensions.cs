namespace Corvane;

/// <summary>How the client sends a request: <c>await new Recipes.CollectRecipe { … }</c>.</summary>
public static class RequestClientExtensions
{
    /// <summary>Sends it, unless it was sent already.</summary>
    public static void Run(this RequestBase request)
    {
        if (request.state != RequestState.None)
            return;
        request.SetState(RequestState.InQueue);
        var connection = Connection.Current ?? throw new InvalidOperationException($"{request.module}.{request.name} needs a connection");
        connection.Call(request);
    }

    /// <summary>Goes on as soon as the client knows the result, which for most requests is at once.</summary>
    public static RequestBase GetAwaiter(this RequestBase request)
    {
        request.Run();
        return request;
    }

    public static RequestBase<T> GetAwaiter<T>(this RequestBase<T> request) where T : Response
    {
        request.Run();
        return request;
    }

    internal static RequestClientData Context(this RequestBase request)
    {
        IRequestBaseInternals internals = request;
        return (RequestClientData)(internals.ClientContext ??= new RequestClientData());
    }
}
