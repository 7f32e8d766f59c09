namespace Corvane;

/// <summary>An event that a request raises, so that other modules can react to it within the same request.</summary>
public interface IServerEvent;

/// <summary>An event whose observers may await a service. Only servers raise such events.</summary>
public interface IAsyncServerEvent;

/// <summary>A module or promotion that observes <typeparamref name="T"/> events. Modules don't receive events of derived types.</summary>
public interface IServerEventObserver<in T> where T : IServerEvent
{
    /// <summary>Reacts to an event.</summary>
    /// <returns>True if this module has changed.</returns>
    bool Event(T data);
}

/// <summary>A module that observes every <see cref="IServerEvent"/>.</summary>
public interface IAllEventsObserver
{
    /// <summary>Reacts to an event.</summary>
    /// <param name="data">The event.</param>
    /// <param name="changed">True if this module has changed.</param>
    void Event<T>(T data, out bool changed) where T : IServerEvent;
}

/// <summary>Like <see cref="IServerEventObserver{T}"/>, but for asynchronous events. Each observer is awaited before the next is called.</summary>
public interface IServerAsyncEventObserver<in T> where T : IAsyncServerEvent
{
    /// <summary>Reacts to an event.</summary>
    /// <returns>True if this module has changed.</returns>
    Task<bool> Event(T data);
}

/// <summary>A module that observes every <see cref="IAsyncServerEvent"/>.</summary>
public interface IAllAsyncEventsObserver
{
    /// <summary>Reacts to an event.</summary>
    /// <returns>True if this module has changed.</returns>
    Task<bool> Event<T>(T data) where T : IAsyncServerEvent;
}

/// <summary>A server event that is also sent to analytics.</summary>
public interface IAnalyticsEvent : IServerEvent, IStatisticEvent
{
    /// <summary>Adds data that may change before the event is sent. Called when the event is raised.</summary>
    void OnDispatch(ServerProfile profile);

    /// <summary>Adds the player's data. Called just before the event is sent.</summary>
    void OnInvalidate(ServerProfile profile);
}
