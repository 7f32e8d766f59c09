namespace Corvane;

// Subscriptions to several modules at once. Their callbacks run only once for each change of the profile, even if it affects several of the modules.
public sealed partial class ClientProfile
{
    /// <summary>Identifies the current change, so that the callback of each subscriber is called only once for it.</summary>
    /// <remarks>The id of the request can't be used for this, because every connection counts its requests from 1 again.</remarks>
    object _change = new();

    /// <summary>Adds the action to the listeners of a module, or removes it if <paramref name="enabled"/> is false.</summary>
    public delegate void Listener(Action action, bool enabled);

    /// <summary>Creates a subscriber and stores it in <paramref name="slot"/>. Disposes the subscriber that was there before.</summary>
    /// <param name="callback">Called after changes, but only from <see cref="IModulesSubscriber.Subscribe"/> on.</param>
    public static IModulesSubscriber CreateSubscriber(Action callback, ref IModulesSubscriber? slot)
    {
        DisposeSubscriber(ref slot);
        return slot = new ModulesSubscriber(callback);
    }

    /// <summary>Ends the subscriptions of the subscriber in a slot, if there is one. It stays there until the next one replaces it, but does nothing.</summary>
    public static void DisposeSubscriber(ref IModulesSubscriber? slot) => slot?.Dispose();

    /// <summary>Must be called before each change of the profile. Otherwise, the change counts as a part of the last one, and callbacks are skipped.</summary>
    void BeginChange() => _change = new();

    /// <inheritdoc cref="IModulesSubscriber"/>
    public sealed class ModulesSubscriber(Action callback) : IModulesSubscriber
    {
        readonly List<Listener> _moduleListeners = [];

        /// <summary>The <see cref="_change"/> for which the callback was last called. Null before the first call.</summary>
        object? _last;

        public IModulesSubscriber To<T>() where T : Module<T>
        {
            _moduleListeners.Add(Module<T>.SetListener);
            return this;
        }

        public IModulesSubscriber To<T, TK>() where T : Module<T> where TK : Module<T>.Filter<TK>, new()
        {
            _moduleListeners.Add(Module<T>.Filter<TK>.SetListener);
            return this;
        }

        /// <summary>Starts to listen to the modules that were added until now.</summary>
        public IModulesSubscriber Subscribe()
        {
            SetListeners(enabled: true);
            return this;
        }

        public void Unsubscribe() => SetListeners(enabled: false);

        public void Dispose()
        {
            Unsubscribe();
            _moduleListeners.Clear();
        }

        void SetListeners(bool enabled)
        {
            // A new subscription calls back at once, even if the callback was already called for the current change.
            _last = null;
            foreach (var listener in _moduleListeners)
                listener(OnChange, enabled);
        }

        void OnChange()
        {
            // Null if no client's profile is current. The callback is then called for each module.
            object? change = (current as ClientProfile)?._change;
            bool isKnown = change != null && change == _last;
            if (isKnown)
                return;
            _last = change;
            try
            {
                callback();
            }
            catch (Exception exception)
            {
                Logger.Current.LogException(exception);
            }
        }
    }
}
