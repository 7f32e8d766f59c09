namespace Corvane.Network;

/// <summary>Sends requests to a server one at a time, and waits for each response.</summary>
/// <remarks>The game itself uses <see cref="ClientConnection"/>. Use this class and all derived ones only on the main thread.</remarks>
public partial class SimpleConnection(ITransportProtocol transport)
{
    /// <summary>Identifies the state of the profile to which the next request applies. Null before the login.</summary>
    protected string? hash { get; set; }

    /// <summary>The number of the last request. The login always has number 1.</summary>
    protected int lastRequestId { get; set; }

    /// <inheritdoc cref="lastRequestId"/>
    public int LastRequestIdx => lastRequestId;

    public NetworkStat NetworkStats { get; } = new();

    protected ITransportProtocol transport { get; } = transport;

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

    /// <summary>Sends an event directly to the analytics service. A rejected event is lost. If the service doesn't respond, the call fails.</summary>
    public Task SendStatistic(IStatisticEvent statistic) =>
        StatisticsUpload.Send(transport.statisticsUrl!, transport.statisticsUrlAuthToken, statistic);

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

    public virtual Task Disconnect() => SilentDisconnect();

    /// <summary>Sends a request and waits for the response. No other request may be pending.</summary>
    /// <remarks>
    /// There is no time limit, but the wait fails when the transport closes. Errors are only thrown here: other code that awaits the request isn't notified.
    /// </remarks>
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

    protected async Task Send(SharedMessage message)
    {
        using (NetworkStats.sendInfo.Scope(message.GetMessageSize()))
            await transport.Send(message);
    }

    /// <summary>Called before a request is sent.</summary>
    protected virtual void OnRunning(RequestBase request) => request.SetState(RequestState.Running);

    protected static void Log(string message) => Engine.Log.Info($"[NET] <b>{message}</b>");

    protected static void LogWarning(string message) => Engine.Log.Warning($"[NET] <b><color=red>{message}</color></b>");

    protected static void LogException(Exception failure, string message) => LogWarning($"{message}\n{failure}");

    /// <summary>Logs a message. Lists only the names of changed modules, because writing their contents would take longer than the request.</summary>
    protected static void LogMessage(SharedMessage message, string text)
    {
        if (message.Error is { } error)
        {
            LogWarning($"{text}\n{error.Type} {error.Message}");
            return;
        }
        string changes = message.ProfileData?.Data is { } modules ? $"\nchanges {string.Join(", ", modules.Keys)}" : "";
        Log($"{text}\n{message.Data?.ToDebugString() ?? "No data"}{changes}");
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
