namespace Corvane;

// Keeps the events of the running request, and passes them on when the request's changes are saved.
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
        if (data is IAnalyticsEvent analytics)
            analytics.OnDispatch(this);
        base.DispatchServerEvent(data);
    }

    public void ClearEvents() => _serverEvents.Clear();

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

    IProfileSaveHandler[] SaveHandlers() =>
        [.. Extenders<IProfileSaveHandler>(), .. activeModules.Values.OfType<IProfileSaveHandler>()];
}
