namespace Corvane.Gui;

// Takes the player from one screen to another. In between, the main screen is visible, and clicks are ignored because they could open something else.
public sealed partial class ScreenController
{
    readonly List<NavigationLock> _navigationLocks = [];

    /// <summary>Whether the game is taking the player to another screen. Nothing else may open in the meantime.</summary>
    public bool IsNavigating => _navigationLocks.Exists(navigation => navigation.Locked);

    /// <inheritdoc cref="LeaveFor{T}"/>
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
        await screens.CloseAbove(null, [.. screens._stack], navigation);
        screens.CheckAlive();
        navigation.Begin();
        return await next();
    }

    /// <summary>Closes a screen and all screens above it. Before that, waits until the player has closed any screens with rewards above it.</summary>
    public async Task Dismiss(UIScreen screen)
    {
        while (HasInStack(screen))
        {
            using var navigation = new NavigationLock(this);
            await CloseAbove(screen, [.. _stack[..(_stack.IndexOf(screen) + 1)]], navigation);
            await PopScreen(screen);
        }
    }

    /// <summary>Accepts clicks again before <see cref="LeaveFor{T}"/> has ended. Call this when the player has to do something, as in a tutorial.</summary>
    public void AcceptClicks() => _navigationLocks.ForEach(navigation => navigation.Pause());

    /// <summary>Closes all screens above a given one. If some of them show rewards, first waits until the player has closed those.</summary>
    /// <param name="screen">The screen that stays open. Null keeps the lowest one.</param>
    /// <param name="known">Screens that are closed without waiting, even if they show rewards.</param>
    /// <param name="navigation">Paused while the player looks at rewards.</param>
    async Task CloseAbove(UIScreen? screen, UIScreen[] known, NavigationLock navigation)
    {
        while (await Queue(TryClose) is { } gift)
        {
            navigation.Pause();
            await gift;
            navigation.Begin();
        }

        async Task<UIScreen?> TryClose()
        {
            var gift = _stack.Find(open => open is IRewardScreen && !known.Contains(open));
            if (gift == null && (screen ?? _stack.FirstOrDefault()) is { } target && HasInStack(target))
                await PopScreenToImp(target);
            return gift;
        }
    }

    sealed class NavigationLock : IDisposable
    {
        readonly ScreenController _screens;
        LockInstance? _lock;

        public NavigationLock(ScreenController screens)
        {
            _screens = screens;
            _screens._navigationLocks.Add(this);
            Begin();
        }

        public bool Locked => _lock != null;

        public void Begin() => _lock ??= _screens.Lock();

        public void Pause() => Utils.Take(ref _lock)?.Dispose();

        public void Dispose()
        {
            _screens._navigationLocks.Remove(this);
            Pause();
        }
    }
}
