namespace Corvane;

// Keeps the events of the running request until its changes are saved. Then passes the analytics events on, and calls the handlers that react to a save.
public sealed partial class ServerProfile
{
    readonly List<IServerEvent> _serverEvents = [];

    /// <summary>Receives the analytics events of each request.</summary>
    public IStatisticEventReceiver? EventReceiver { get; set; }

    /// <summary>The server events since the last save. <see cref="ProfileUpdatingScope"/> clears them afterwards.</summary>
    public IReadOnlyList<IServerEvent> Events => _serverEvents;

    public override void DispatchServerEvent<T>(T data)
    {
        _serverEvents.Add(data);
        // Adds data that the rest of the request could still change, such as the running season pass.
        if (data is IAnalyticsEvent analytics)
            analytics.OnDispatch(this);
        base.DispatchServerEvent(data);
    }

    public void ClearEvents() => _serverEvents.Clear();

    /// <summary>Passes the request's analytics events to <see cref="EventReceiver"/>, and calls every <see cref="IProfileSaveHandler"/>.</summary>
    /// <remarks>
    /// <see cref="ProfileUpdatingScope"/> calls this method after each <see cref="SaveChanged"/>, even a failed one, because the request itself has succeeded.
    /// If a request fails, its events are dropped together with the profile. The host hasn't stored the profile yet.
    /// </remarks>
    internal async Task AfterProfileSaveHandler()
    {
        IAnalyticsEvent[] events = [.. _serverEvents.OfType<IAnalyticsEvent>()];
        // Adds the player's data, such as the level.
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

    IProfileSaveHandler[] SaveHandlers() =>
        [.. Extenders<IProfileSaveHandler>(), .. activeModules.Values.OfType<IProfileSaveHandler>()];
}
