namespace Corvane.Bench;

/// <summary>Does everything that the client does with a request before it sends the request to the server.</summary>
static class Prediction
{
    public static SharedMessage Predict(this ClientProfile client, RequestBase request)
    {
        Profile.current = client;
        ((IRequestBaseInternals)request).ClientContext = new OfflineRequest();
        var message = new SharedMessage { Id = 1, Data = Serialization.Serialize(request).ToByteArray(), PreHash = client.hash };
        var reply = client.Predict(request, message);
        request.Success(client, reply);
        return reply;
    }

    sealed class OfflineRequest : IRequesClientData
    {
        public int clientRequestId => 1;
        public SharedMessage? offlineResponse => null;
        public bool executedOffline => true;
    }
}
