namespace Corvane;

// Sends server events to the modules that observe them. The modules react within the same request, and are marked as changed if they say so.
// ReflectionInitialization lists the observers of synchronous and asynchronous events together, so both methods skip those of the other kind.
public abstract partial class Profile
{
    /// <summary>Sends an event to the modules that observe it: first to those that observe all events, then to those that observe this type.</summary>
    public virtual void DispatchServerEvent<T>(T data) where T : IServerEvent
    {
        foreach (var module in GetModules(ReflectionInitialization.ModulesHandlingAllEvents))
        {
            if (module is not IAllEventsObserver observer)
                continue;
            observer.Event(data, out bool hasChanged);
            if (hasChanged)
                MarkAsDirty(module);
        }
        foreach (var module in GetModules(ReflectionInitialization.GetModulesHandlingEvent(typeof(T))))
            if (module is IServerEventObserver<T> observer && observer.Event(data))
                MarkAsDirty(module);
    }

    /// <summary>Like <see cref="DispatchServerEvent{T}"/>, but awaits each module before the next is called.</summary>
    public virtual async Task DispatchAsyncServerEvent<T>(T data) where T : IAsyncServerEvent
    {
        foreach (var module in GetModules(ReflectionInitialization.ModulesHandlingAllEvents))
        {
            bool hasChanged = module is IAllAsyncEventsObserver observer && await observer.Event(data);
            if (hasChanged)
                MarkAsDirty(module);
        }
        foreach (var module in GetModules(ReflectionInitialization.GetModulesHandlingEvent(typeof(T))))
        {
            bool hasChanged = module is IServerAsyncEventObserver<T> observer && await observer.Event(data);
            if (hasChanged)
                MarkAsDirty(module);
        }
    }

    /// <summary>Returns the profile's modules of these classes. Each is loaded only when the previous one has reacted to the event.</summary>
    IEnumerable<Module> GetModules(IReadOnlyList<Type>? types) => (types ?? []).Select(type => GetModule(type, readOnly: true));
}
