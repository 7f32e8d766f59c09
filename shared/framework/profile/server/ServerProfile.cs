namespace Corvane;

/// <summary>
/// The authoritative profile of one player, on a server. It changes the host's stored data directly, and handles
/// one message at a time.
/// </summary>
/// <remarks>
/// <para>This file contains the profile's identity, its events, and what happens after a save. ServerProfile.Activation.cs prepares the profile for each
/// message, ServerProfile.WrongClock.cs repairs it if the clock was wrong, and ServerProfile.Modules.cs loads and saves its modules.</para>
/// <para>After each request, <see cref="SaveChanged"/> serializes the changed modules, and <see cref="AfterProfileSaveHandler"/> follows. The host then stores
/// the profile. A backend must also call <see cref="OnProfileSaved"/>. <see cref="LocalServer"/> doesn't, because its services don't need it.</para>
/// <para>A request that fails leaves incomplete changes. After any error, the host must drop the profile and load the stored one again.</para>
/// </remarks>
public sealed partial class ServerProfile : Profile, IPlayerContext
{
    public const string LogScopeProfileId = "profile_id";

    readonly Queue<Func<Task>> _afterProfileSaved = [];
    readonly List<IServerEvent> _serverEvents = [];
    string? _requestTransactionId;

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

    public string? SessionId { get; set; }

    public bool online { get; set; }

    /// <summary>Receives the analytics events of each request.</summary>
    public IStatisticEventReceiver? EventReceiver { get; set; }

    /// <summary>The server events since the last save. <see cref="ProfileUpdatingScope"/> clears them afterwards.</summary>
    public IReadOnlyList<IServerEvent> Events => _serverEvents;

    /// <summary>Whether actions from <see cref="AddAfterProfileSaved"/> are waiting for the profile to be stored.</summary>
    public bool NeedForceUpdate { get; private set; }

    /// <summary>The id in analytics events about items and currencies that the player gains or spends.</summary>
    /// <remarks>Each command has a new id, which <see cref="SetTransactionId"/> can replace.</remarks>
    public string TransactionId => _requestTransactionId ??= UniqueId.NewUuid();

    public void SetTransactionId(string value) => _requestTransactionId = value;

    /// <summary>Creates an independent copy of the profile with the same state, for commands that only read.</summary>
    public ServerProfile Copy() => new(DumpProfile()) { online = online };

    public Task<string?> GetId() => Task.FromResult(id);

    /// <summary>Not supported.</summary>
    public Task<string?> GetName() => throw new NotImplementedException();

    public Task<SharedLogicResult> Handle(SharedMessage message, int seed) => new ServerCommandHandler(this).Handle(message, seed);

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

    public override void DispatchServerEvent<T>(T data)
    {
        _serverEvents.Add(data);
        if (data is IAnalyticsEvent analytics)
            analytics.OnDispatch(this);
        base.DispatchServerEvent(data);
    }

    public void ClearEvents() => _serverEvents.Clear();

    /// <summary>Adds an action that runs when the host calls <see cref="OnProfileSaved"/>, after it has stored the profile.</summary>
    public void AddAfterProfileSaved(Func<Task> action)
    {
        _afterProfileSaved.Enqueue(action);
        NeedForceUpdate = true;
    }

    /// <summary>Runs the actions that had to wait until the host has stored the profile, and sends the collected analytics events.</summary>
    public async Task OnProfileSaved()
    {
        using var scope = Logger.Current.BeginScope(LogScopeProfileId, id);
        while (_afterProfileSaved.TryDequeue(out var action))
            await action();
        EventReceiver?.Flush();
        NeedForceUpdate = false;
    }

    /// <summary>Collects the analytics events of the request, and calls every <see cref="IProfileSaveHandler"/>.</summary>
    /// <remarks>
    /// <see cref="ProfileUpdatingScope"/> calls this method after each <see cref="SaveChanged"/>, even a failed one. The host hasn't stored the profile yet.
    /// </remarks>
    internal async Task AfterProfileSaveHandler()
    {
        IAnalyticsEvent[] events = [.. _serverEvents.OfType<IAnalyticsEvent>()];
        foreach (var analytics in events)
            analytics.OnInvalidate(this);
        EventReceiver?.AddEvents(events);
        foreach (var handler in SaveHandlers())
            await handler.OnAfterProfileSave(this);
    }

    /// <summary>Tells every <see cref="IProfileSaveHandler"/> that the save has failed. Called before <see cref="AfterProfileSaveHandler"/>.</summary>
    internal async Task FailedProfileSaveHandler()
    {
        foreach (var handler in SaveHandlers())
            await handler.OnFailedProfileSave();
    }

    /// <summary>Does nothing, because the profile holds no resources.</summary>
    public void Dispose() { }

    IProfileSaveHandler[] SaveHandlers() =>
        [.. Extenders<IProfileSaveHandler>(), .. activeModules.Values.OfType<IProfileSaveHandler>()];
}
