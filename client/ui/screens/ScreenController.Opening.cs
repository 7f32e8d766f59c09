namespace Corvane.Gui;

// Creates screens and opens them. Open waits for earlier changes, Prepare fills the screen with its data, and Reveal shows it.
// Until Reveal, the player can't click anything. Then the click delay of the screen ignores clicks that were meant for the previous view.
public sealed partial class ScreenController
{
    readonly LoadedScreens _loaded = new();

    /// <summary>The event that is dispatched when a screen has opened.</summary>
    public readonly record struct ScreenOpen(UIScreen screen) : EventManager.IEvent;

    /// <summary>The event that is dispatched when a screen is removed from memory. The next time it opens, it is a new object.</summary>
    public readonly record struct ScreenUnload(UIScreen screen) : EventManager.IEvent;

    /// <summary>Creates screens in advance, so that they open without a delay.</summary>
    public Task PreloadScreens(params IEnumerable<Type> screens) => Task.WhenAll(screens.Select(_loaded.Get));

    /// <summary>Returns a screen without opening it. Creates it if necessary.</summary>
    public async Task<T> GetScreen<T>() where T : UIScreen => (T)await _loaded.Get(typeof(T));

    /// <summary>Returns a screen, whether it is open or closed, or null if it hasn't been created yet.</summary>
    public T? GetScreenNow<T>() where T : UIScreen => (T?)_loaded.Find(typeof(T));

    /// <summary>Removes a closed screen from memory. It is created again when it next opens.</summary>
    /// <returns>False if the screen wasn't in memory or is still needed.</returns>
    public Task<bool> TryUnloadScreen(Type type) =>
        _loaded.Find(type) == null ? Task.FromResult(false) : _changes.AddIndependent(() => _loaded.TryUnload(type));

    /// <summary>Opens a screen. Completes when it is the top screen. If it already is, only its setup is repeated.</summary>
    public Task<T> Show<T>() where T : UIScreen, IScreenSetup => Open<T>(typeof(T), screen => screen.Setup());

    /// <inheritdoc cref="Show{T}()"/>
    public Task<T> Show<T, TD>(TD data) where T : UIScreen, IScreenSetup<TD> => Open<T>(typeof(T), screen => screen.Setup(data));

    /// <summary>Opens the screen whose class has this full name. Unknown names are ignored.</summary>
    public static void OpenScreen(string typeName)
    {
        if (typeof(ScreenController).Assembly.GetType(typeName) is { } type && type.IsAssignableTo(typeof(UIScreen)))
            OpenScreen(type);
    }

    /// <summary>Opens a screen of a class that implements <see cref="IScreenSetup"/>. Other screens open without data, and an error is logged.</summary>
    public static void OpenScreen(Type type) => Instance.Open<UIScreen>(type, screen => ((IScreenSetup)screen).Setup()).Forget();

    /// <summary>Opens a screen when earlier changes have ended.</summary>
    /// <param name="type">The class of the screen: <typeparamref name="T"/> or a class that derives from it.</param>
    async Task<T> Open<T>(Type type, Func<T, Task> setup) where T : UIScreen
    {
        if (GameRun.Current.IsLoading)
            throw new OperationCanceledException($"{type.Name} can't open while the game is loading.");
        // This lock ends when it is this screen's turn. If an earlier change fails, "using" ends it.
        using var waiting = Lock();
        return await Queue(() =>
        {
            waiting.Dispose();
            return ShowRaw(type, setup);
        });
    }

    /// <summary>Opens a screen. Only runs as a part of a queued change.</summary>
    async Task<T> ShowRaw<T>(Type type, Func<T, Task> setup) where T : UIScreen
    {
        if (Peek() is { } top && type.IsInstanceOfType(top))
            return await Refill((T)top, setup);
        var screen = await Prepare(type, setup);
        // LeaveFor ignores clicks until the next screen is ready, which is the case now.
        AcceptClicks();
        await Reveal(screen);
        EventManager.Instance.Dispatch(new ScreenOpen(screen));
        return screen;
    }

    /// <summary>Fills the top screen with new data. It stays open, so there is no animation and no event.</summary>
    async Task<T> Refill<T>(T top, Func<T, Task> setup) where T : UIScreen
    {
        using (Lock())
            await TrySetup(top, setup);
        top.clickDelay.Begin();
        AcceptClicks();
        return top;
    }

    /// <summary>Puts a screen on top of the stack and fills it with its data. The player can't click anything in the meantime.</summary>
    async Task<T> Prepare<T>(Type type, Func<T, Task> setup) where T : UIScreen
    {
        using var busy = Lock();
        if (Peek() is { active: true } previous)
            await previous.OnDeactivate(pop: false);
        var screen = (T)await _loaded.Get(type);
        CheckAlive();
        if (HasInStack(screen))
            await PopScreenToImp(screen); // The screen is already open, but covered. It keeps its place, and those above it close.
        else
        {
            screen.PreSetup(_stack.Count);
            _stack.Add(screen);
        }
        PropagateVisibility(_stack.Count - 1, visible: true);
        await TrySetup(screen, setup);
        CheckAlive();
        _backdrop.CreateFadeTexture(screen);
        return screen;
    }

    /// <summary>Fills a screen with its data. If this fails, logs the exception, and the screen opens nevertheless.</summary>
    async Task TrySetup<T>(T screen, Func<T, Task> setup)
    {
        try
        {
            await setup(screen);
        }
        catch (Exception failure) when (!HasRestarted)
        {
            Log.Exception(failure, screen);
        }
    }

    /// <summary>Plays the opening animation, then hides what the screen covers completely.</summary>
    async Task Reveal(UIScreen screen)
    {
        try
        {
            await screen.OnOpen();
            CheckAlive();
            if (screen.screenControlMode == UIScreen.ScreenControlMode.Full)
                PropagateVisibility(_stack.IndexOf(screen) - 1, visible: false);
            _backdrop.UpdateWorldCamera();
        }
        finally
        {
            // Even if the screen failed to open completely, the player must be able to close it.
            if (!IsDestroyed)
                await screen.OnActivate(push: true);
        }
    }
}
