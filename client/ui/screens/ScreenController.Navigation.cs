namespace Corvane.Gui;

// Takes the player from one screen to another. In between, the main screen is visible, and clicks are ignored because they could open something else.
public sealed partial class ScreenController
{
    /// <summary>The navigations that currently ignore clicks.</summary>
    readonly HashSet<NavigationLock> _navigationLocks = [];

    /// <summary>Whether the game is taking the player to another screen. Nothing else may open in the meantime.</summary>
    public bool IsNavigating => _navigationLocks.Count > 0;

    /// <summary>Calls <see cref="LeaveFor{T}"/> for a task without a result.</summary>
    public static Task LeaveFor(Func<Task> next) => LeaveFor(async () =>
    {
        await next();
        return true;
    });

    /// <summary>Closes all screens, then opens something else.</summary>
    /// <remarks>Clicks are ignored in between. Screens with rewards that open in the meantime stay until the player closes them.</remarks>
    /// <param name="next">Opens a screen, moves the camera or plays a scenario. Clicks work again when it ends or <see cref="AcceptClicks"/> is called.</param>
    public static async Task<T> LeaveFor<T>(Func<Task<T>> next)
    {
        var screens = Instance;
        using var navigation = new NavigationLock(screens);
        // The screens that are open now close even if they show rewards, because the player has chosen to leave them.
        await screens.CloseAbove(last: null, exempt: [.. screens._stack], navigation);
        screens.CheckAlive();
        // AcceptClicks may have been called in the meantime.
        navigation.Begin();
        return await next();
    }

    /// <summary>Closes a screen and all screens above it. Before that, waits until the player has closed any screens with rewards above it.</summary>
    public async Task Dismiss(UIScreen screen)
    {
        // Another screen can open above this one before PopScreen runs, which then does nothing.
        while (HasInStack(screen))
        {
            using var navigation = new NavigationLock(this);
            var thisAndLower = _stack[..(_stack.IndexOf(screen) + 1)];
            await CloseAbove(screen, exempt: thisAndLower, navigation);
            await PopScreen(screen);
        }
    }

    /// <summary>Accepts clicks again before <see cref="LeaveFor{T}"/> has ended. Call this when the player has to do something, as in a tutorial.</summary>
    public void AcceptClicks() => _navigationLocks.ToList().ForEach(navigation => navigation.Pause());

    /// <summary>Closes all screens above a given one. If any screen shows rewards, first waits until the player has closed it.</summary>
    /// <param name="last">The screen that stays open, or null for the lowest one.</param>
    /// <param name="exempt">The screens that the player needn't close, even if they show rewards.</param>
    /// <param name="navigation">Begins here, and is paused while the player looks at rewards.</param>
    async Task CloseAbove(UIScreen? last, List<UIScreen> exempt, NavigationLock navigation)
    {
        while (true)
        {
            navigation.Begin();
            var rewards = await Queue(() => TryCloseAbove(last, exempt));
            if (rewards == null)
                return;
            navigation.Pause();
            await rewards;
        }
    }

    /// <summary>Closes all screens above <paramref name="last"/>. If the player must first close one with rewards, returns that one instead.</summary>
    async Task<UIScreen?> TryCloseAbove(UIScreen? last, List<UIScreen> exempt)
    {
        if (_stack.Find(screen => screen is IRewardScreen && !exempt.Contains(screen)) is { } rewards)
            return rewards;
        // The stack may have changed since the navigation began.
        var remaining = last ?? _stack.FirstOrDefault();
        if (remaining != null && HasInStack(remaining))
            await PopScreenToImp(remaining);
        return null;
    }

    /// <summary>Ignores clicks while the game takes the player to another screen.</summary>
    sealed class NavigationLock(ScreenController screens) : IDisposable
    {
        LockInstance? _lock;

        /// <summary>Ignores clicks from now on, or again after a pause.</summary>
        public void Begin()
        {
            _lock ??= screens.Lock();
            screens._navigationLocks.Add(this);
        }

        public void Pause()
        {
            screens._navigationLocks.Remove(this);
            Utils.Take(ref _lock)?.Dispose();
        }

        public void Dispose() => Pause();
    }
}
