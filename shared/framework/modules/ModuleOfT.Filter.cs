namespace Corvane;

public abstract partial class Module<T>
{
    /// <summary>A number that is calculated from the module. Its listeners are called only when the number changes.</summary>
    /// <typeparam name="TK">The derived class itself.</typeparam>
    [InitializeTypeWithChildren]
    public abstract class Filter<TK> where TK : Filter<TK>, new()
    {
        static readonly TK Self = new();
        static int s_lastValue = int.MinValue;
        static Action? s_changeListeners;

        static Filter() => AddClearCall(ClearEvents);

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

        public static void AddAction(Action callback)
        {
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

        public static void SetListener(Action callback, bool enabled)
        {
            Changed -= callback;
            if (enabled)
                Changed += callback;
        }

        public static void OnChange()
        {
            int value = Self.GetValue();
            if (value == s_lastValue)
                return;
            s_lastValue = value;
            s_changeListeners?.Invoke();
        }

        public static void ClearEvents() => s_changeListeners = null;
    }
}
