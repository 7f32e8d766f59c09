namespace Corvane;

public abstract partial class Module<T>
{
    /// <summary>A number that is calculated from the module, such as the player's level. Its listeners are called only when the number changes.</summary>
    /// <remarks>
    /// While it has listeners, a filter is itself a listener of the module, and calculates the number after each change.
    /// Use <see cref="Follow"/> to add a listener that is also called at once, and <see cref="ChangedWithoutInvoke"/> for one that isn't.
    /// </remarks>
    /// <typeparam name="TK">The derived class itself, so that each filter has its own number and listeners.</typeparam>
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

        /// <summary>Raised when the result of <see cref="GetValue"/> has changed. Doesn't call a new listener at once.</summary>
        public static event Action ChangedWithoutInvoke
        {
            add => AddAction(value);
            remove => RemoveAction(value);
        }

        protected static T module => InstanceReadonly;

        /// <summary>Calculates the number from <see cref="module"/>.</summary>
        public abstract int GetValue();

        /// <summary>Adds a listener to <see cref="Changed"/>.</summary>
        /// <returns>An action that removes the listener.</returns>
        public static Action Follow(Action callback)
        {
            Changed += callback;
            return () => Changed -= callback;
        }

        /// <summary>Adds or removes a listener of <see cref="Changed"/>. A listener that was already added isn't added again.</summary>
        public static void SetListener(Action callback, bool enabled)
        {
            Changed -= callback;
            if (enabled)
                Changed += callback;
        }

        /// <summary>Adds a listener to <see cref="ChangedWithoutInvoke"/>.</summary>
        public static void AddAction(Action callback)
        {
            // If the profile is loaded, this calls OnChange at once, which updates the number. The new listener is added afterwards, so it isn't called.
            if (s_changeListeners == null)
                Module<T>.Changed += OnChange;
            s_changeListeners += callback;
        }

        /// <summary>Removes a listener, whichever event it was added to.</summary>
        public static void RemoveAction(Action callback)
        {
            if (s_changeListeners == null)
                return;
            s_changeListeners -= callback;
            if (s_changeListeners == null)
                Module<T>.Changed -= OnChange;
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
        /// <remarks>The last number is kept, so loading the profile again calls the new listeners only if the number has changed.</remarks>
        public static void ClearEvents() => s_changeListeners = null;
    }
}
