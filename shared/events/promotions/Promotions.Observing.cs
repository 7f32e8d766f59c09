namespace Corvane.Modules;

// Passes server events on to the running promotions.
public sealed partial class Promotions : IAllEventsObserver, IAllAsyncEventsObserver
{
    /// <remarks>This method is called for every change of the wallet, so it allocates nothing unless a promotion observes the event.</remarks>
    void IAllEventsObserver.Event<T>(T data, out bool changed)
    {
        changed = false;
        List<PromoProgress>? observers = null;
        foreach (var running in progress.Values)
            if (running is IServerEventObserver<T>)
                (observers ??= []).Add(running);
        if (observers == null)
            return;
        foreach (var observer in observers)
            changed |= IsRunning(observer) && ((IServerEventObserver<T>)observer).Event(data);
        if (changed)
            AutoCompletePromo();
    }

    async Task<bool> IAllAsyncEventsObserver.Event<T>(T data)
    {
        bool changed = false;
        foreach (var running in progress.Values.ToArray())
            if (running is IServerAsyncEventObserver<T> observer && IsRunning(running))
                changed |= await observer.Event(data);
        if (changed)
            AutoCompletePromo();
        return changed;
    }

    /// <summary>Returns whether a promotion is still running. An observer that was called earlier for the same event may have ended it.</summary>
    bool IsRunning(PromoProgress running) => progress.TryGetValue(running.Data, out var current) && current == running;
}
