namespace Corvane.Tests;

/// <summary>A client profile that predicts requests, and checks each prediction against what a server makes of it.</summary>
abstract class PredictingClient
{
    int _lastId;

    public ClientProfile Client { get; } = new();

    /// <summary>The server's reply. A refusal fails.</summary>
    public abstract Task<SharedMessage> Send(SharedMessage message);

    /// <summary>Does something as the client's main thread does it. An await may go on on any thread of the tests.</summary>
    public void OnClient(Action action)
    {
        var before = Profile.current;
        Profile.current = Client;
        try
        {
            action();
        }
        finally
        {
            Profile.current = before;
        }
    }

    /// <summary>Predicts a request, runs it on the server and checks that both made the same of it.</summary>
    public async Task Play(RequestBase request)
    {
        var (message, predicted) = Predict(request);
        Approve(request, predicted, await Send(message));
        Assert.Equal(message.PostHash, Client.hash);
    }

    /// <summary>Lets the server alone run a request; the client gets the answer and the patch.</summary>
    public async Task Ask(RequestBase request)
    {
        var reply = await Send(Prepare(request));
        Client.hash = reply.PostHash;
        OnClient(() => request.Success(Client, reply));
        request.SetServerApprove();
    }

    protected (SharedMessage message, SharedMessage predicted) Predict(RequestBase request)
    {
        var message = Prepare(request);
        ((IRequestBaseInternals)request).ClientContext = new OfflineRequest();
        SharedMessage predicted = null!;
        OnClient(() =>
        {
            predicted = Client.Predict(request, message);
            request.Success(Client, predicted);
        });
        return (message, predicted);
    }

    protected static void Approve(RequestBase request, SharedMessage predicted, SharedMessage reply)
    {
        Assert.Null(ProfileDataUtilities.CompareDiff(predicted.ProfileData!, reply.ProfileData!, "local", "remote"));
        Assert.Equal((predicted.Id, predicted.PostHash), (reply.Id, reply.PostHash));
        Assert.Equal(predicted.Data, reply.Data);
        request.SetServerApprove();
    }

    /// <summary>Takes over the whole profile, as after a login.</summary>
    protected void Load(ProfileData profile)
    {
        OnClient(() => Client.LoadFromServer(profile));
        Client.hash = profile.Hash;
    }

    public SharedMessage Prepare(RequestBase request) => new()
    {
        Id = ++_lastId,
        Route = new("1.0-1", request.service, request.module, request.name),
        Data = Serialization.Serialize(request).ToByteArray(),
        GameSessionTime = Client.time.value,
        PreHash = Client.hash,
    };

    sealed class OfflineRequest : IRequesClientData
    {
        public int clientRequestId => 0;
        public SharedMessage? offlineResponse => null;
        public bool executedOffline => true;
    }
}
