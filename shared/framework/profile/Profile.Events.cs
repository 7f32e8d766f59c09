namespace Corvane;

// Tells other modules what a request has done, so that they react within the same request. For example, the sorting yard opens when the player has built it.
// ReflectionInitialization lists the observers of synchronous and asynchronous events together, so the methods below skip those of the other kind.
public abstract partial class Profile
{
    /// <summary>Sends an event to the modules that observe it: first to those that observe all events, then to those that observe this type.</summary>
    public virtual void DispatchServerEvent<T>(T data) where T : IServerEvent
    {
        Notify<IAllEventsObserver>(ReflectionInitialization.ModulesHandlingAllEvents, observer =>
        {
            observer.Event(data, out bool hasChanged);
            return hasChanged;
        });
        Notify<IServerEventObserver<T>>(ReflectionInitialization.GetModulesHandlingEvent(typeof(T)), observer => observer.Event(data));
    }

    /// <summary>Like <see cref="DispatchServerEvent{T}"/>, but for events, such as the start of a session, whose observers may wait for a service.</summary>
    public virtual async Task DispatchAsyncServerEvent<T>(T data) where T : IAsyncServerEvent
    {
        await NotifyAsync<IAllAsyncEventsObserver>(ReflectionInitialization.ModulesHandlingAllEvents, observer => observer.Event(data));
        await NotifyAsync<IServerAsyncEventObserver<T>>(ReflectionInitialization.GetModulesHandlingEvent(typeof(T)), observer => observer.Event(data));
    }

    /// <summary>Calls the profile's modules that observe an event, one after the other. Those that have changed are saved after the request.</summary>
    /// <param name="types">The classes of the modules, or null if there are none.</param>
    /// <param name="send">Sends the event to a module, and returns whether the module has changed.</param>
    void Notify<TObserver>(IReadOnlyList<Type>? types, Func<TObserver, bool> send)
    {
        foreach (var type in types ?? [])
        {
            // With readOnly: false, the module would count as changed even if it ignores the event.
            var module = GetModule(type, readOnly: true);
            bool hasChanged = module is TObserver observer && send(observer);
            if (hasChanged)
                MarkAsDirty(module);
        }
    }

    /// <summary>Like <see cref="Notify"/>, but awaits each module before it calls the next.</summary>
    async Task NotifyAsync<TObserver>(IReadOnlyList<Type>? types, Func<TObserver, Task<bool>> send)
    {
        foreach (var type in types ?? [])
        {
            var module = GetModule(type, readOnly: true);
            bool hasChanged = module is TObserver observer && await send(observer);
            if (hasChanged)
                MarkAsDirty(module);
        }
    }
}
