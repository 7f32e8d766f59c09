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
        await screens.CloseAbove(() => screens._stack.FirstOrDefault(), known: [.. screens._stack], navigation);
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
            await CloseAbove(() => screen, known: [.. _stack[..(_stack.IndexOf(screen) + 1)]], navigation);
            await PopScreen(screen);
        }
    }

    /// <summary>Accepts clicks again before <see cref="LeaveFor{T}"/> has ended. Call this when the player has to do something, as in a tutorial.</summary>
    public void AcceptClicks() => Array.ForEach([.. _navigationLocks], navigation => navigation.Pause());

    /// <summary>Closes all screens above a given one. If some of them show rewards, first waits until the player has closed those.</summary>
    /// <param name="getLast">Returns the screen that stays open. Called when the others close, because the stack can change until then.</param>
    /// <param name="known">Screens that are closed without waiting, even if they show rewards.</param>
    /// <param name="navigation">Begins here, and is paused while the player looks at rewards.</param>
    async Task CloseAbove(Func<UIScreen?> getLast, UIScreen[] known, NavigationLock navigation)
    {
        navigation.Begin();
        while (await Queue(TryClose) is { } rewards)
        {
            navigation.Pause();
            await rewards;
            navigation.Begin();
        }

        async Task<UIScreen?> TryClose()
        {
            var rewards = _stack.Find(open => open is IRewardScreen && !known.Contains(open));
            if (rewards == null && getLast() is { } last && HasInStack(last))
                await PopScreenToImp(last);
            return rewards;
        }
    }

    /// <summary>Ignores clicks while the game takes the player to another screen.</summary>
    sealed class NavigationLock(ScreenController screens) : IDisposable
    {
        LockInstance? _lock;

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
