namespace Corvane;

/// <summary>A player's profile on a server. It decides the results of all requests. The client's <see cref="ClientProfile"/> only predicts them.</summary>
/// <remarks>
/// The program that runs the server, called the host, creates the profile from the player's stored data. For each message of the player, it then:
/// <list type="number">
/// <item>calls <see cref="Handle"/>, which runs the request and writes its changes into that data;</item>
/// <item>stores the data;</item>
/// <item>calls <see cref="OnProfileSaved"/>. <see cref="LocalServer"/> leaves this out, because its services don't need it.</item>
/// </list>
/// A failed request leaves incomplete changes in the profile, so the host must then create a new one from the stored data.
/// </remarks>
public sealed partial class ServerProfile : Profile, IPlayerContext
{
    /// <summary>The name under which log messages contain the player's id.</summary>
    public const string LogScopeProfileId = "profile_id";

    readonly Queue<Func<Task>> _afterProfileSaved = [];
    string? _requestTransactionId;

    /// <param name="source">The player's stored data, which the profile changes.</param>
    public ServerProfile(ProfileData source)
    {
        this.source = source;
        InitializeExtenders<IServerExtender>();
    }

    public override string? id => source.Id;

    public string? version => source.Version?.Value;

    public override string? hash
    {
        get => source.Hash;
        set => source.Hash = value;
    }

    /// <summary>The id of the player's session, for logs and analytics. Null before the login.</summary>
    public string? SessionId { get; set; }

    /// <summary>Whether the player is connected. For the host: the game's rules don't use it.</summary>
    public bool online { get; set; }

    /// <summary>The id in analytics events about items and currencies that the player gains or spends.</summary>
    /// <remarks>Each request has a new id. For a purchase, <see cref="SetTransactionId"/> replaces it with the id of the payment.</remarks>
    public string TransactionId => _requestTransactionId ??= UniqueId.NewUuid();

    /// <summary>Whether actions from <see cref="AddAfterProfileSaved"/> are waiting. Replies then ask the host to store the profile at once.</summary>
    public bool NeedForceUpdate { get; private set; }

    public void SetTransactionId(string value) => _requestTransactionId = value;

    /// <summary>Creates an independent copy of the profile with the same state, for commands that only read.</summary>
    public ServerProfile Copy() => new(DumpProfile()) { online = online };

    /// <summary>Adds an action that must wait until the host has stored the profile, such as the completion of a payment.</summary>
    public void AddAfterProfileSaved(Func<Task> action)
    {
        _afterProfileSaved.Enqueue(action);
        NeedForceUpdate = true;
    }

    // The following methods implement IPlayerContext, through which the host uses the profile.

    public Task<string?> GetId() => Task.FromResult(id);

    /// <summary>Not supported.</summary>
    public Task<string?> GetName() => throw new NotImplementedException();

    /// <summary>Runs a request or a read-only command, and returns the reply with the changed modules.</summary>
    /// <param name="message">The player's message.</param>
    /// <param name="seed">The seed of the random numbers that the request uses.</param>
    public Task<SharedLogicResult> Handle(SharedMessage message, int seed) => new ServerCommandHandler(this).Handle(message, seed);

    /// <summary>Notes in the profile when the connection ended. The host then stores the data, as after a request.</summary>
    public Task<SharedLogicResult> OnDisconnected() => new ServerCommandHandler(this).HandleDisconnect();

    public Task OnSessionActivated()
    {
        online = true;
        return Task.CompletedTask;
    }

    /// <summary>Marks the player as offline, and runs the actions that are still waiting for a save.</summary>
    public Task OnSessionDeactivated()
    {
        online = false;
        return OnProfileSaved();
    }

    /// <summary>Runs the actions from <see cref="AddAfterProfileSaved"/>, and sends the collected analytics events.</summary>
    /// <remarks>If an action fails, everything after it waits for the next call.</remarks>
    public async Task OnProfileSaved()
    {
        using var scope = Logger.Current.BeginScope(LogScopeProfileId, id);
        while (_afterProfileSaved.TryDequeue(out var action))
            await action();
        EventReceiver?.Flush();
        NeedForceUpdate = false;
    }

    /// <summary>Does nothing, because the profile holds no resources.</summary>
    public void Dispose() { }
}
