using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>A device that plays on a server through a transport.</summary>
sealed class LocalSession(ITransportProtocol transport, string device = "device") : PredictingClient
{
    /// <summary>Opens a new connection and takes over the whole profile.</summary>
    public async Task<Status.AuthResponseData> LogIn()
    {
        await transport.Connect();
        Client.hash = null;
        var request = new Status.AuthRequest { auth = Status.AuthData.Device(device) };
        var reply = await Send(Prepare(request));
        OnClient(() => request.Success(Client, reply));
        Load(reply.ProfileData!);
        return request.GetResult();
    }

    public override async Task<SharedMessage> Send(SharedMessage message)
    {
        await transport.Send(message);
        var reply = (await transport.Receive())!;
        return reply.Error == null ? reply : throw new SharedLogicException(reply.Error, reply.Id);
    }
}
