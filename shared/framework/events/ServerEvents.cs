namespace Corvane;

/// <summary>A notice that one rule raises so that other modules can react within the same request.</summary>
public interface IServerEvent;

/// <summary>A notice whose observers may wait for a service. Only servers raise them.</summary>
public interface IAsyncServerEvent;

/// <summary>A module that reacts to events of exactly the type <typeparamref name="T"/>.</summary>
public interface IServerEventObserver<in T> where T : IServerEvent
{
    /// <returns>Whether the module changed.</returns>
    bool Event(T data);
}

/// <summary>A module that sees every event.</summary>
public interface IAllEventsObserver
{
    /// <param name="data">The event.</param>
    /// <param name="changed">Whether the module changed.</param>
    void Event<T>(T data, out bool changed) where T : IServerEvent;
}

/// <summary>A module that reacts to asynchronous events of exactly the type <typeparamref name="T"/>.</summary>
public interface IServerAsyncEventObserver<in T> where T : IAsyncServerEvent
{
    /// <returns>Whether the module changed.</returns>
    Task<bool> Event(T data);
}

/// <summary>A module that sees every asynchronous event.</summary>
public interface IAllAsyncEventsObserver
{
    /// <returns>Whether the module changed.</returns>
    Task<bool> Event<T>(T data) where T : IAsyncServerEvent;
}

/// <summary>A server event that also goes to the statistics service.</summary>
public interface IAnalyticsEvent : IServerEvent, IStatisticEvent
{
    /// <summary>Adds what only holds at the moment of the event.</summary>
    void OnDispatch(ServerProfile profile);

    /// <summary>Adds the player's data, just before the event goes out.</summary>
    void OnInvalidate(ServerProfile profile);
}
