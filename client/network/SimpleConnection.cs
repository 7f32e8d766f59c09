namespace Corvane.Network;

/// <summary>Sends requests to a server one at a time, and waits for each response.</summary>
/// <remarks>The game itself uses <see cref="ClientConnection"/>. Use this class and all derived ones only on the main thread.</remarks>
public partial class SimpleConnection(ITransportProtocol transport)
{
    /// <summary>The number of the last request. Each login starts with number 1.</summary>
    protected int lastRequestId;
    public int LastRequestIdx => lastRequestId;

    public NetworkStat NetworkStats { get; } = new();

    protected ITransportProtocol transport { get; } = transport;

    /// <summary>Identifies the state of the profile to which the next request applies. Null before the login.</summary>
    protected string? hash { get; set; }

    /// <summary>The profile whose <see cref="IResponseHandler{T}"/> services receive the responses, or null.</summary>
    protected virtual Profile? currentProfile => null;

    /// <summary>Connects, logs in and sends requests for developers, one after the other. The caller must disconnect afterwards.</summary>
    public async Task ConnectAndCall(ProfileConfig configuration, params RequestBase[] requests)
    {
        await transport.Connect();
        var login = configuration.CreateAuthRequest();
        // A player whose profile is changed with cheats is marked as a cheater.
        login.cheater = AppVersion.App.IsCheats;
        await WaitResponse(login);
        foreach (var request in requests)
            await WaitResponse(request);
    }

    /// <summary>Sends a request and waits for the response. No other request may be pending.</summary>
    /// <remarks>There is no time limit, but the wait fails when the transport closes. Other code that awaits the request isn't told about errors.</remarks>
    public async Task<SharedMessage> WaitResponse(RequestBase request)
    {
        double start = App.Clock.Now;
        var message = PrepareMessage(request);
        await Send(message);
        var reply = await ReceiveReply(message.Id);
        NetworkStats.requestInfo.TrackValue((int)Math.Round((App.Clock.Now - start) * 1000), reply.GetMessageSize());
        LogMessage(reply, $"Response {reply.Id} <<< {request.module}.{request.name}");
        hash = reply.PostHash;
        request.Success(currentProfile, reply);
        return reply;
    }

    public virtual Task Disconnect() => SilentDisconnect();

    /// <summary>Closes the transport. Code that waits for a message treats this as a lost connection.</summary>
    public async Task SilentDisconnect()
    {
        try
        {
            await transport.Close();
        }
        catch (Exception failure)
        {
            LogException(failure, "The transport could not be closed");
        }
    }

    /// <summary>Numbers a request, marks it as running and creates its message, which the caller must send next.</summary>
    /// <remarks>This isn't part of <see cref="Send"/>, because <see cref="PredictingConnection"/> predicts the result between the two.</remarks>
    protected SharedMessage PrepareMessage(RequestBase request)
    {
        lastRequestId++;
        request.Context().clientRequestId = lastRequestId;
        var message = new SharedMessage
        {
            Id = lastRequestId,
            GameSessionTime = GameTime.time.value,
            Route = new(transport.slPackageId, request.service, request.module, request.name),
            PreHash = hash,
            Data = Serialization.Serialize(request).ToByteArray(),
        };
        LogMessage(message, $"Request {message.Id} >>> {request.module}.{request.name}");
        OnRunning(request);
        return message;
    }

    /// <summary>Called before a request is sent.</summary>
    protected virtual void OnRunning(RequestBase request) => request.SetState(RequestState.Running);

    protected async Task Send(SharedMessage message)
    {
        using (NetworkStats.sendInfo.Scope(message.GetMessageSize()))
            await transport.Send(message);
    }

    async Task<SharedMessage> ReceiveReply(int id)
    {
        while (true)
        {
            var reply = await transport.Receive();
            // An empty frame
            if (reply == null)
                continue;
            // No other request is pending, so the error belongs to this one even if it has no number.
            if (reply.Error != null)
                throw new SharedLogicException(reply.Error, reply.Id);
            if (reply.Id == id)
                return reply;
            LogWarning($"UNEXPECTED MESSAGE RECEIVED rid = {reply.Id}");
        }
    }
}
