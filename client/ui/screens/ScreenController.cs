using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>
/// Owner of all screens. The open ones form a stack, and each change of the stack waits for the one before. Open a screen
/// with <c>ScreenController.Screen&lt;ShopScreen&gt;().Show()</c>.
/// </summary>
/// <remarks>Never await a show or a close inside a screen's own steps: it would wait for itself.</remarks>
public sealed partial class ScreenController : UIComponent, ILockable
{
    /// <summary>Room for the canvases of one screen.</summary>
    const int OrdersPerLayer = 10;

    static ScreenController? s_instance;

    readonly GameRun _run = GameRun.Current;

    /// <summary>Bottom first.</summary>
    readonly List<UIScreen> _stack = [];

    readonly LoadedScreens _loaded = new();
    readonly OperationQueue _operations = new();
    readonly WorldBackdrop _backdrop;

    /// <summary>Takes all presses while the controller is locked.</summary>
    readonly Panel _shield = new() { With = [new Canvas { SortingOrder = CanvasOrder.Shield }, new TouchArea()], Rect = { Anchor = Anchor.Fill, Margins = 0 }, Object = { Active = false } };

    readonly ScreenFade _fade = new();
    readonly FadingView _lastView = new();
    readonly NestedLock _lock;

    ScreenController()
    {
        With = [KitCanvas.Create()];
        Children = [_lastView, _shield, _fade];
        _backdrop = new(_stack);
        _lock = new(locked => _shield.Object.Active = locked);
    }

    /// <summary>A screen has opened.</summary>
    public readonly record struct ScreenOpen(UIScreen screen) : EventManager.IEvent;

    /// <summary>The screen was given up. If it is opened again, it is another object.</summary>
    public readonly record struct ScreenUnload(UIScreen screen) : EventManager.IEvent;

    /// <summary>A screen has closed.</summary>
    /// <param name="screen">It is hidden by now.</param>
    /// <param name="outsideClick">By a tap beside it.</param>
    public readonly record struct ScreenClose(UIScreen screen, bool outsideClick) : EventManager.IEvent;

    public static ScreenController Instance => s_instance.Alive() ?? (s_instance = App.Scenes.Create("UI").Add(new ScreenController()));

    /// <summary>Covers the view while the world changes.</summary>
    public static ScreenFade Fade => Instance._fade;

    /// <summary>Lets one view turn into the next.</summary>
    public static FadingView LastView => Instance._lastView;

    /// <summary>A change of the stack is under way or waits. A tap that would open another screen belongs to what was there before.</summary>
    public bool InTransition => _operations.IsBusy;

    /// <summary>Something opens, closes or works: the player is to wait.</summary>
    public bool IsBusy => InTransition || Locked || Peek() is { Locked: true };

    /// <summary>The world takes no taps.</summary>
    public bool IsSceneBlocked => _stack.Exists(screen => screen.screenControlMode != UIScreen.ScreenControlMode.None);

    /// <summary>The world, with the counters over it, is only a blurred picture behind a large screen.</summary>
    public bool IsWorldBlurred => _stack.Exists(screen => screen.fade != null);

    public bool Locked => _lock.Locked;

    /// <summary>What lies over all screens and outlives a restart, such as the words that tell why one can't go on playing.</summary>
    public static T Persistent<T>() where T : UIComponent, new() => App.Scenes.Persistent.Get<T>(inactive: true) ?? App.Scenes.Persistent.Add(new T());

    /// <summary>Names the screen whose opening follows.</summary>
    public static ScreenScope<T> Screen<T>() where T : UIScreen => default;

    /// <summary>No screen, and nothing behind them, takes any input until the lock is disposed.</summary>
    public static LockInstance LockScreen() => Instance.Lock();

    /// <summary>What the canvases of a layer are sorted by. Those up to the next layer's order are the screen's own.</summary>
    public static int GetSortingOrder(int layer) => layer * OrdersPerLayer;

    public LockInstance Lock() => _lock.Lock();

    void ILockable.Unlock(LockInstance token) => _lock.Unlock(token);

    /// <summary>The top screen.</summary>
    public UIScreen? Peek() => _stack.Count > 0 ? _stack[^1] : null;

    public T? GetTopScreen<T>() where T : UIScreen => Peek() as T;

    public bool IsScreen<T>() where T : UIScreen => Peek() is T;

    public bool HasInStack(UIScreen screen) => _stack.Contains(screen);

    /// <summary>That screen lies over one that covers everything.</summary>
    public bool HasFullScreenBehind(UIScreen screen) => _stack.Exists(other => other != screen && other.screenControlMode == UIScreen.ScreenControlMode.Full);

    /// <summary>No other large screen lies between that one and the counters of the main screen.</summary>
    public bool HasCountersBehind(UIScreen screen) => !HasFullScreenBehind(screen) && !_stack.Exists(other => other != screen && other.fade != null);

    /// <summary>Another one lies above it that takes all taps.</summary>
    public bool IsCovered(UIScreen screen) => _stack.IndexOf(screen) is >= 0 and var place && _stack.FindIndex(place + 1, above => above.screenControlMode != UIScreen.ScreenControlMode.None) >= 0;

    /// <summary>A screen of that kind is open.</summary>
    public bool HasInStack<T>() where T : class => _stack.Exists(screen => screen is T);

    /// <summary>Ends when the screen is open and on top. One that is there already is only set up again.</summary>
    public Task<T> Show<T>() where T : UIScreen, IScreenSetup => Open<T>(typeof(T), screen => screen.Setup());

    /// <inheritdoc cref="Show{T}()"/>
    public Task<T> Show<T, TD>(TD data) where T : UIScreen, IScreenSetup<TD> => Open<T>(typeof(T), screen => screen.Setup(data));

    /// <summary>Opens the screen with that full name, for names from data. Any other name does nothing.</summary>
    public static void OpenScreen(string typeName)
    {
        if (typeof(ScreenController).Assembly.GetType(typeName) is { } type && type.IsAssignableTo(typeof(UIScreen)))
            OpenScreen(type);
    }

    /// <param name="type">A screen that opens without data.</param>
    public static void OpenScreen(Type type) => Instance.Open<UIScreen>(type, screen => ((IScreenSetup)screen).Setup()).Forget();

    /// <summary>Builds screens ahead, so that they open at once.</summary>
    public Task PreloadScreens(params IEnumerable<Type> screens) => Task.WhenAll(screens.Select(_loaded.Get));

    /// <summary>The screen, built if need be, but not opened.</summary>
    public async Task<T> GetScreen<T>() where T : UIScreen => (T)await _loaded.Get(typeof(T));

    /// <summary>The screen if it is loaded, open or not.</summary>
    public T? GetScreenNow<T>() where T : UIScreen => (T?)_loaded.Find(typeof(T));

    /// <summary>Closes the screen. One that isn't on top stays as it is.</summary>
    public Task PopScreen(UIScreen screen) => Queue(() => PopScreenImp(screen));

    /// <inheritdoc cref="PopScreen(UIScreen)"/>
    public Task PopScreen<T>() where T : UIScreen => Queue(() => GetScreenNow<T>() is { } screen ? PopScreenImp(screen) : Task.CompletedTask);

    /// <summary>Closes what lies above the screen, top first. If it isn't open, only the lowest screen stays.</summary>
    public Task PopScreenTo(UIScreen screen) => Queue(() => PopScreenToImp(screen));

    /// <summary>The same; nothing closes if there is no such screen yet.</summary>
    public Task PopScreenTo<T>() where T : UIScreen => GetScreenNow<T>() is { } screen ? PopScreenTo(screen) : Task.CompletedTask;

    /// <summary>The same; nothing closes if the screen isn't open any more when its turn comes.</summary>
    public Task Uncover(UIScreen screen) => Queue(() => HasInStack(screen) ? PopScreenToImp(screen) : Task.CompletedTask);

    /// <summary>Until only the lowest screen is left, which holds the counters. If something else follows, take <see cref="LeaveFor{T}"/>.</summary>
    public Task CloseAllScreens() => Queue(() => _stack is [var lowest, ..] ? PopScreenToImp(lowest) : Task.CompletedTask);

    /// <summary>Gives up a closed screen to free its memory. It is built anew when it is next opened.</summary>
    /// <returns>False if it must stay.</returns>
    public Task<bool> TryUnloadScreen(Type type) =>
        _loaded.Find(type) == null ? Task.FromResult(false) : _operations.AddIndependent(() => _loaded.TryUnload(type));

    /// <summary>Offers the back key to the top screen: its own handler, its cross, or the veil behind it.</summary>
    /// <returns>Whether the key was taken. It never is while something opens, closes or works.</returns>
    public bool TryHandleBack()
    {
        if (Locked || Peek() is not { Locked: false } top)
            return false;
        if (top is IBackButtonCustomHandler custom)
            return custom.HandleBackClick();
        if (FindCross(top) is not { } close)
            return top.popupHider.TryClose();
        SoundConfig.C.defaultButtonClick.PlayOnceInUI();
        close();
        return true;
    }

    protected override void OnCreate()
    {
        Own(App.Pointers.Clicked.Follow(PlayClick));
    }

    static Action? FindCross(UIScreen screen)
    {
        if (screen.Object.GetBelow<CloseScreenButton>() is { IsRunning: true })
            return screen.Close;
        if (screen.Object.GetBelow<IWindow>() is { } window)
            return window.Closing;
        // Large screens without a window have it in their corner.
        foreach (var button in screen.Object.AllBelow<RoundButton>())
            if (button is { IsCross: true, Interactable: true })
                return button.Clicked;
        return null;
    }

    static void PlayClick(SceneObject clicked)
    {
        if ((clicked.Get<Button>() != null || clicked.Get<UIButton>() != null) && Profile.current != null)
            SoundConfig.C.defaultButtonClick.PlayOnceInUI();
    }

    Task<T> Queue<T>(Func<Task<T>> operation) => _operations.Add(() => Run(operation));

    Task Queue(Func<Task> operation) => Queue(async () =>
    {
        await operation();
        return true;
    });

    /// <summary>From now on clicks do nothing: they would be meant for what is about to be covered.</summary>
    async Task<T> Open<T>(Type type, Func<T, Task> setup) where T : UIScreen
    {
        using var coming = Lock();
        return await Queue(() =>
        {
            coming.Dispose();
            return ShowRaw(type, setup);
        });
    }

    /// <summary>A restart of the game takes away what screens show before it takes the screens. What fails then is no error.</summary>
    bool HasNothingToShow => _run.IsOver;

    async Task<T> Run<T>(Func<Task<T>> operation)
    {
        CheckAlive();
        try
        {
            return await operation();
        }
        catch (Exception failure) when (HasNothingToShow && failure is not OperationCanceledException)
        {
            throw new OperationCanceledException("What the screens show is gone.", failure);
        }
    }

    /// <summary>A restart of the game takes the controller away in the middle of its work.</summary>
    void CheckAlive()
    {
        if (IsDestroyed)
            throw new OperationCanceledException("The screens are gone.");
    }

    async Task<T> ShowRaw<T>(Type type, Func<T, Task> setup) where T : UIScreen
    {
        T screen;
        using (Lock())
        {
            var before = Peek();
            if (type.IsInstanceOfType(before))
            {
                var same = (T)before!;
                await Setup(same, setup);
                same.DelayClicks();
                Arrive();
                return same;
            }
            try
            {
                if (before is { active: true })
                    await before.OnDeactivate(pop: false);
                screen = (T)await _loaded.Get(type);
                CheckAlive();
                await PutOnTop(screen);
            }
            catch
            {
                // Else the player would be left with a screen that ignores them.
                if (Peek() is { active: false })
                    await ActivateTop();
                throw;
            }
            PropagateVisibility(_stack.Count - 1, visible: true);
            await Setup(screen, setup);
            CheckAlive();
            _backdrop.CreateFadeTexture(screen);
        }
        Arrive();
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
            // One that failed half-way is there, too, and the player must be able to close it.
            if (!IsDestroyed)
                await screen.OnActivate(push: true);
        }
        EventManager.Instance.Dispatch(new ScreenOpen(screen));
        return screen;
    }

    async Task Setup<T>(T screen, Func<T, Task> setup)
    {
        try
        {
            await setup(screen);
        }
        catch (Exception failure) when (!HasNothingToShow)
        {
            Log.Exception(failure, screen);
        }
    }

    async Task PutOnTop(UIScreen screen)
    {
        if (HasInStack(screen))
        {
            while (Peek() is { } above && above != screen)
            {
                _stack.Remove(above);
                await CloseScreenImp(above);
            }
            return;
        }
        screen.PreSetup(_stack.Count);
        _stack.Add(screen);
    }

    async Task PopScreenImp(UIScreen screen)
    {
        if (Peek() != screen)
            return;
        _stack.Remove(screen);
        try
        {
            // Behind a panel that slides away, the world can be used at once.
            using (screen.screenControlMode == UIScreen.ScreenControlMode.None ? null : Lock())
                await CloseScreenImp(screen);
        }
        finally
        {
            await ActivateTop();
        }
    }

    async Task PopScreenToImp(UIScreen screen)
    {
        if (Peek() is not { } current || current == screen)
            return;
        try
        {
            do
            {
                _stack.Remove(current);
                await CloseScreenImp(current);
                current = Peek();
            }
            while (current != null && current != screen && _stack.Count > 1);
        }
        finally
        {
            await ActivateTop();
        }
    }

    async Task CloseScreenImp(UIScreen screen)
    {
        // What lies behind must be there while it goes.
        _backdrop.Clear(screen);
        PropagateVisibility(_stack.Count - 1, visible: true);
        try
        {
            await screen.OnDeactivate(pop: true);
            await screen.OnClose();
        }
        finally
        {
            // Whatever has failed, it is no longer in the stack.
            screen.EndClose();
            screen.ReleaseFade();
        }
    }

    async Task ActivateTop()
    {
        if (IsDestroyed || Peek() is not { } top)
            return;
        PropagateVisibility(_stack.Count - 1, visible: true);
        await top.OnActivate(push: false);
    }

    /// <summary>Tells all screens from a place in the stack downwards, until it meets one that knows already.</summary>
    void PropagateVisibility(int from, bool visible)
    {
        for (int i = from; i >= 0 && _stack[i].visible != visible; i--)
            _stack[i].OnVisibilityChange(visible);
    }
}
