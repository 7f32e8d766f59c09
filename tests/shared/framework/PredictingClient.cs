namespace Corvane.Tests;

/// <summary>A client that predicts requests and compares each prediction with the result of a server.</summary>
abstract class PredictingClient
{
    int _lastId;

    public ClientProfile Client { get; } = new();

    /// <summary>Sends a message to the server and returns its response. Throws if the server refuses the request.</summary>
    public abstract Task<SharedMessage> Send(SharedMessage message);

    /// <summary>Runs an action with the client's profile as the current one, as on the client's main thread.</summary>
    /// <remarks>After an await, a test may continue on a thread that has another current profile, or none.</remarks>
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

    /// <summary>Predicts a request, runs it on the server, and checks that both results are the same.</summary>
    public async Task Play(RequestBase request)
    {
        var (message, predicted) = Predict(request);
        Approve(request, predicted, await Send(message));
        Assert.Equal(message.PostHash, Client.hash);
    }

    /// <summary>Runs a request only on the server. The client receives the response and the changed documents.</summary>
    public async Task RunOnServer(RequestBase request)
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

    /// <summary>Loads a whole profile into the client, as after a login.</summary>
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
