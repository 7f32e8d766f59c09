namespace Corvane.Gui;

/// <summary>Opens and closes all screens. To open a screen, call <c>ScreenController.Screen&lt;ShopScreen&gt;().Show()</c>.</summary>
/// <remarks>Open screens form a stack, and its changes run one after another.
/// Never await the opening or closing of a screen inside a life-cycle method of a screen, because each would wait for the other.</remarks>
public sealed partial class ScreenController : UIComponent, ILockable, IPointerDown
{
    /// <summary>The number of sorting orders that each screen can use for its canvases.</summary>
    const int OrdersPerLayer = 10;

    /// <summary>The open screens, starting with the lowest one.</summary>
    readonly List<UIScreen> _stack = [];

    readonly LoadedScreens _loaded = new();
    readonly OperationQueue _operations = new();
    readonly WorldBackdrop _backdrop;

    /// <summary>Blocks all clicks while the controller is locked.</summary>
    readonly Panel _shield = new()
    {
        With = [new Canvas { SortingOrder = CanvasOrder.Shield }, new TouchArea()],
        Rect = { Anchor = Anchor.Fill, Margins = 0 },
        Object = { Active = false }
    };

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

    public readonly record struct ScreenOpen(UIScreen screen) : EventManager.IEvent;

    /// <summary>The event that is dispatched when a screen is removed from memory. The next time it opens, it is a new object.</summary>
    public readonly record struct ScreenUnload(UIScreen screen) : EventManager.IEvent;

    /// <summary>The event that is dispatched when a screen has closed.</summary>
    public readonly record struct ScreenClose(UIScreen screen, bool outsideClick) : EventManager.IEvent;

    public static ScreenController Instance => field.Alive() ?? (field = App.Scenes.Create("UI").Add(new ScreenController()));

    /// <summary>Covers the view while the world changes.</summary>
    public static ScreenFade Fade => Instance._fade;

    /// <summary>A picture of the previous view that fades out over the new one.</summary>
    public static FadingView LastView => Instance._lastView;

    /// <summary>Whether a screen is opening or closing. Clicks must not open another screen then, because they were meant for the previous view.</summary>
    public bool InTransition => _operations.IsBusy;

    /// <summary>Whether the player must wait because a screen is opening, closing or locked.</summary>
    public bool IsBusy => InTransition || Locked || Peek() is { Locked: true };

    /// <summary>Whether an open screen blocks clicks on the world.</summary>
    public bool IsSceneBlocked => _stack.Exists(screen => screen.screenControlMode != UIScreen.ScreenControlMode.None);

    /// <summary>Whether a large screen is open that replaces the world and the HUD with a blurred picture.</summary>
    public bool IsWorldBlurred => _stack.Exists(screen => screen.fade != null);

    public bool Locked => _lock.Locked;

    /// <summary>Returns a component that survives a restart, such as the loading screen or an error message. Creates it if necessary.</summary>
    public static T Persistent<T>() where T : UIComponent, new() => App.Scenes.Persistent.Get<T>(inactive: true) ?? App.Scenes.Persistent.Add(new T());

    /// <summary>Selects a screen for the methods of <see cref="ScreenExtensions"/>, which open it.</summary>
    public static ScreenScope<T> Screen<T>() where T : UIScreen => default;

    /// <summary>Makes all screens and the world ignore input until the result is disposed.</summary>
    public static LockInstance LockScreen() => Instance.Lock();

    /// <summary>Returns the sorting order of a screen. The orders up to the next layer belong to further canvases of the same screen.</summary>
    public static int GetSortingOrder(int layer) => layer * OrdersPerLayer;

    public LockInstance Lock() => _lock.Lock();

    void ILockable.Unlock(LockInstance token) => _lock.Unlock(token);

    /// <summary>Called for presses while all screens are locked or covered by <see cref="Fade"/>.</summary>
    void IPointerDown.OnPointerDown(PointerEvent e) => App.Pointers.Ignore(e.Pressed, Locked ? "all screens are locked" : "the view is covered");

    public UIScreen? Peek() => _stack.Count > 0 ? _stack[^1] : null;

    public T? GetTopScreen<T>() where T : UIScreen => Peek() as T;

    public bool IsScreen<T>() where T : UIScreen => Peek() is T;

    public bool HasInStack(UIScreen screen) => _stack.Contains(screen);

    /// <summary>Returns whether another open screen covers the whole window.</summary>
    public bool HasFullScreenBehind(UIScreen screen) => _stack.Exists(other => other != screen && other.screenControlMode == UIScreen.ScreenControlMode.Full);

    /// <summary>Returns whether the HUD is visible behind a screen. Other open screens can cover it, or replace it with a blurred picture.</summary>
    public bool HasCountersBehind(UIScreen screen) => !HasFullScreenBehind(screen) && !_stack.Exists(other => other != screen && other.fade != null);

    /// <summary>Returns whether a screen above this one blocks clicks on it.</summary>
    public bool IsCovered(UIScreen screen) =>
        _stack.IndexOf(screen) is >= 0 and var index
        && _stack.FindIndex(index + 1, above => above.screenControlMode != UIScreen.ScreenControlMode.None) >= 0;

    public bool HasInStack<T>() where T : class => _stack.Exists(screen => screen is T);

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

    /// <summary>Opens a screen.</summary>
    public static void OpenScreen(Type type) => Instance.Open<UIScreen>(type, screen => ((IScreenSetup)screen).Setup()).Forget();

    /// <summary>Creates screens in advance, so that they open without a delay.</summary>
    public Task PreloadScreens(params IEnumerable<Type> screens) => Task.WhenAll(screens.Select(_loaded.Get));

    /// <summary>Returns a screen without opening it. Creates it if necessary.</summary>
    public async Task<T> GetScreen<T>() where T : UIScreen => (T)await _loaded.Get(typeof(T));

    /// <summary>Returns a screen, whether it is open or closed, or null if it hasn't been created yet.</summary>
    public T? GetScreenNow<T>() where T : UIScreen => (T?)_loaded.Find(typeof(T));

    /// <summary>Closes a screen if it is the top one. Otherwise does nothing.</summary>
    public Task PopScreen(UIScreen screen) => Queue(() => PopScreenImp(screen));

    /// <inheritdoc cref="PopScreen(UIScreen)"/>
    public Task PopScreen<T>() where T : UIScreen => Queue(() => GetScreenNow<T>() is { } screen ? PopScreenImp(screen) : Task.CompletedTask);

    /// <summary>Closes all screens above this one, starting at the top. This one must be open. If that isn't certain, call <see cref="Uncover"/>.</summary>
    public Task PopScreenTo(UIScreen screen) => Queue(() => PopScreenToImp(screen));

    /// <summary>Closes all screens above the one of this type. Does nothing if that screen hasn't been created yet.</summary>
    public Task PopScreenTo<T>() where T : UIScreen => GetScreenNow<T>() is { } screen ? PopScreenTo(screen) : Task.CompletedTask;

    /// <summary>Closes all screens above <paramref name="screen"/>. Does nothing if that screen is no longer open.</summary>
    public Task Uncover(UIScreen screen) => Queue(() => HasInStack(screen) ? PopScreenToImp(screen) : Task.CompletedTask);

    /// <summary>Closes all screens except the lowest one, which contains the HUD. To open something else afterwards, use <see cref="LeaveFor{T}"/>.</summary>
    public Task CloseAllScreens() => Queue(() => _stack is [var lowest, ..] ? PopScreenToImp(lowest) : Task.CompletedTask);

    /// <summary>Removes a closed screen from memory. It is created again when it next opens.</summary>
    public Task<bool> TryUnloadScreen(Type type) =>
        _loaded.Find(type) == null ? Task.FromResult(false) : _operations.AddIndependent(() => _loaded.TryUnload(type));

    /// <summary>
    /// Passes the back key to the top screen. By default, this has the same effect as a click on its close button or, if it has none,
    /// outside the screen.
    /// </summary>
    /// <returns>Whether the key was handled. Always false while the top screen is locked, for example because it is opening.</returns>
    public bool TryHandleBack()
    {
        if (Locked || Peek() is not { Locked: false } top)
            return false;
        if (top is IBackButtonCustomHandler custom)
            return custom.HandleBackClick();
        if (FindCloseAction(top) is not { } close)
            return top.popupHider.TryClose();
        SoundConfig.C.defaultButtonClick.PlayOnceInUI();
        close();
        return true;
    }

    protected override void OnCreate() => Own(App.Pointers.Clicked.Follow(PlayClick));

    static Action? FindCloseAction(UIScreen screen)
    {
        if (screen.Object.GetBelow<CloseScreenButton>() is { IsRunning: true })
            return screen.Close;
        if (screen.Object.GetBelow<IWindow>() is { } window)
            return window.Closing;
        // Large screens without a window have a close button in their corner.
        foreach (var button in screen.Object.AllBelow<RoundButton>())
            if (button is { IsCross: true, Interactable: true })
                return button.Clicked;
        return null;
    }

    static void PlayClick(SceneObject clicked)
    {
        if ((clicked.Get<Button>() != null || clicked.Get<UIButton>() != null || clicked.Get<Toggle>() != null) && Profile.current != null)
            SoundConfig.C.defaultButtonClick.PlayOnceInUI();
    }

    Task<T> Queue<T>(Func<Task<T>> operation) => _operations.Add(() => Run(operation));

    Task Queue(Func<Task> operation) => Queue(async () =>
    {
        await operation();
        return true;
    });

    /// <summary>Opens a screen. Ignores clicks until the earlier operations have finished, because the player can't see the new screen yet.</summary>
    async Task<T> Open<T>(Type type, Func<T, Task> setup) where T : UIScreen
    {
        if (GameRun.Current.IsLoading)
            throw new OperationCanceledException($"{type.Name} can't open while the game is loading.");
        using var coming = Lock();
        return await Queue(() =>
        {
            coming.Dispose();
            return ShowRaw(type, setup);
        });
    }

    /// <summary>Whether the game is restarting, or has restarted. Screens lose their data before they are destroyed, so exceptions aren't errors.</summary>
    bool HasRestarted => IsDestroyed || GameRun.Current.IsLoading;

    async Task<T> Run<T>(Func<Task<T>> operation)
    {
        CheckAlive();
        try
        {
            return await operation();
        }
        catch (Exception failure) when (HasRestarted && failure is not OperationCanceledException)
        {
            throw new OperationCanceledException("The game has restarted, so the screen has lost its data.", failure);
        }
    }

    /// <summary>Throws an exception if a restart has destroyed the controller during an operation.</summary>
    void CheckAlive()
    {
        if (IsDestroyed)
            throw new OperationCanceledException("The game has restarted, so its screens no longer exist.");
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
                AcceptClicks();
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
                // The new screen couldn't be opened. Activate the previous one again, or it would ignore the player.
                if (Peek() is { active: false })
                    await ActivateTop();
                throw;
            }
            PropagateVisibility(_stack.Count - 1, visible: true);
            await Setup(screen, setup);
            CheckAlive();
            _backdrop.CreateFadeTexture(screen);
        }
        AcceptClicks();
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
        EventManager.Instance.Dispatch(new ScreenOpen(screen));
        return screen;
    }

    async Task Setup<T>(T screen, Func<T, Task> setup)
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
            // The world can be used again while a panel in front of it closes.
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
        // The screens behind this one must be visible while it closes.
        _backdrop.Clear(screen);
        PropagateVisibility(_stack.Count - 1, visible: true);
        try
        {
            await screen.OnDeactivate(pop: true);
            await screen.OnClose();
        }
        finally
        {
            // Hide the screen even if an animation has failed, because the screen is no longer in the stack.
            screen.EndClose();
            screen.fade?.DisposeTexture();
        }
    }

    async Task ActivateTop()
    {
        if (IsDestroyed || Peek() is not { } top)
            return;
        PropagateVisibility(_stack.Count - 1, visible: true);
        await top.OnActivate(push: false);
    }

    /// <summary>Shows or hides the screen at an index of the stack, then the screens behind it. Stops at the first one that needs no change.</summary>
    void PropagateVisibility(int from, bool visible)
    {
        for (int i = from; i >= 0 && _stack[i].visible != visible; i--)
            _stack[i].OnVisibilityChange(visible);
    }
}
