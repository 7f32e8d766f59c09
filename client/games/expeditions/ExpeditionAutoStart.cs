namespace Corvane.Games;

/// <summary>Starts an expedition in the player's profile as soon as the player has the required level, and ends it when its time is up.</summary>
/// <remarks>If a request is refused, it throws, so that its flag stays set and it isn't repeated. The game then restarts with a new instance.</remarks>
sealed class ExpeditionAutoStart(ExpeditionData data) : IDisposable
{
    /// <summary>Whether the request that starts the expedition is in progress or was refused.</summary>
    bool _createInProgress;

    /// <summary>Whether the request that ends the expedition was sent.</summary>
    bool _closed;

    IAwaitable? _prerequisites;

    bool CanStart => !_createInProgress && data.GetRequirement() is null
        && Expeditions.InstanceReadonly.GetExpeditionState(data) == ExpeditionState.NotStarted;

    /// <summary>Starts the expedition when the player reaches the required level. Must be called once, after the login.</summary>
    public void Init()
    {
        _prerequisites = Await.GetAwaiter(data);
        _prerequisites.OnCompleted(OnPrerequisitesCompleted);
    }

    public void Dispose() => _prerequisites?.Cancel(OnPrerequisitesCompleted);

    /// <summary>Starts the expedition. Does nothing if that isn't possible yet, or if it was started before.</summary>
    public async Task StartExpedition()
    {
        if (!CanStart)
            return;
        _createInProgress = true;
        await new Expeditions.StartExpedition { id = data };
        _createInProgress = false;
    }

    /// <summary>Ends the expedition. Does nothing if the request was already sent.</summary>
    public async Task CloseExpedition()
    {
        if (_closed)
            return;
        _closed = true;
        await new Expeditions.CompleteExpedition { id = data };
    }

    void OnPrerequisitesCompleted() => StartExpedition().Forget();
}
