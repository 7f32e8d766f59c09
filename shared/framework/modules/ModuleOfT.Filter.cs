namespace Corvane;

public abstract partial class Module<T>
{
    /// <summary>A number that is calculated from the module. Its listeners are called only when the number changes.</summary>
    /// <remarks>While it has listeners, a filter is itself a listener of the module, and calculates the number after each change.</remarks>
    /// <typeparam name="TK">The derived class itself.</typeparam>
    [InitializeTypeWithChildren]
    public abstract class Filter<TK> where TK : Filter<TK>, new()
    {
        static readonly TK Self = new();

        /// <summary>The number at the last change of the module. Outdated while the filter has no listeners.</summary>
        static int s_lastValue = int.MinValue;

        static Action? s_changeListeners;

        static Filter() => EventClearCall += ClearEvents;

        /// <summary>Raised when the result of <see cref="GetValue"/> has changed. If the profile is loaded, a new listener is also called at once.</summary>
        public static event Action Changed
        {
            add
            {
                AddAction(value);
                if (ListenersAreCalledAtOnce)
                    value();
            }
            remove => RemoveAction(value);
        }

        /// <summary>Raised when the result of <see cref="GetValue"/> has changed. Unlike <see cref="Changed"/>, doesn't call a new listener at once.</summary>
        public static event Action ChangedWithoutInvoke
        {
            add => AddAction(value);
            remove => RemoveAction(value);
        }

        /// <summary>Adds a listener to <see cref="Changed"/>.</summary>
        /// <returns>An action that removes the listener.</returns>
        public static Action Follow(Action callback)
        {
            Changed += callback;
            return () => Changed -= callback;
        }

        protected static T module => InstanceReadonly;

        public abstract int GetValue();

        /// <summary>Adds a listener without calling it.</summary>
        public static void AddAction(Action callback)
        {
            // If the profile is loaded, this also calls OnChange, which updates the number. The listener isn't called for that, so add it afterwards.
            if (s_changeListeners == null)
                Module<T>.Changed += OnChange;
            s_changeListeners += callback;
        }

        public static void RemoveAction(Action callback)
        {
            if (s_changeListeners == null)
                return;
            s_changeListeners -= callback;
            if (s_changeListeners == null)
                Module<T>.Changed -= OnChange;
        }

        /// <summary>Adds or removes a listener of <see cref="Changed"/>. A listener that was already added isn't added again.</summary>
        public static void SetListener(Action callback, bool enabled)
        {
            Changed -= callback;
            if (enabled)
                Changed += callback;
        }

        /// <summary>Calculates the number after a change of the module, and calls the listeners if it differs from the last one.</summary>
        public static void OnChange()
        {
            int value = Self.GetValue();
            if (value == s_lastValue)
                return;
            s_lastValue = value;
            s_changeListeners?.Invoke();
        }

        /// <summary>Removes all listeners. Called when the game restarts. The module then removes all of its listeners, too, including this filter.</summary>
        public static void ClearEvents() => s_changeListeners = null;
    }
}
