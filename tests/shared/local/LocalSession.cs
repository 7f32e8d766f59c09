using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>A client that plays on a server through a transport.</summary>
sealed class LocalSession(ITransportProtocol transport, string device = "device") : PredictingClient
{
    /// <summary>Opens a new connection, logs in and loads the whole profile.</summary>
    public async Task<Status.AuthResponseData> LogIn()
    {
        await transport.Connect();
        Client.hash = null;
        var request = new Status.AuthRequest { auth = Status.AuthData.Device(device) };
        var reply = await Send(Prepare(request));
        OnClient(() => request.Success(Client, reply));
        Client.SyncWithServerTime(new(reply.GameSessionTime), force: true, frozen: false);
        Load(reply.ProfileData!);
        return request.GetResult();
    }

    /// <summary>Predicts and sends all requests before the first response is read, like a player who is faster than the server.</summary>
    public async Task PlayAhead(IEnumerable<RequestBase> requests)
    {
        var waiting = new Queue<(RequestBase request, SharedMessage predicted)>();
        foreach (var request in requests)
        {
            var (message, predicted) = Predict(request);
            waiting.Enqueue((request, predicted));
            await transport.Send(message);
        }
        foreach (var (request, predicted) in waiting)
            Approve(request, predicted, await Receive());
    }

    public override async Task<SharedMessage> Send(SharedMessage message)
    {
        await transport.Send(message);
        return await Receive();
    }

    async Task<SharedMessage> Receive()
    {
        var reply = (await transport.Receive())!;
        return reply.Error == null ? reply : throw new SharedLogicException(reply.Error, reply.Id);
    }
}
