namespace Corvane.Gui;

/// <summary>Opens and closes all screens. To open a screen, call <c>ScreenController.Screen&lt;ShopScreen&gt;().Show()</c>.</summary>
/// <remarks>Open screens form a stack. This part knows what is open, blocks clicks, and runs the changes of the stack one after another.
/// The changes themselves are in the parts Opening and Closing.
/// Never await the opening or closing of a screen inside a life-cycle method of a screen, because each would wait for the other.</remarks>
public sealed partial class ScreenController : UIComponent, ILockable, IPointerDown
{
    /// <summary>The number of sorting orders that each screen can use for its canvases.</summary>
    const int OrdersPerLayer = 10;

    /// <summary>The open screens, starting with the lowest one.</summary>
    readonly List<UIScreen> _stack = [];

    /// <summary>The changes of the stack that are running or waiting.</summary>
    readonly OperationQueue _operations = new();

    readonly WorldBackdrop _backdrop;

    /// <summary>Blocks all clicks while the controller is locked.</summary>
    readonly Panel _shield = new()
    {
        With = [new Canvas { SortingOrder = CanvasOrder.Shield }, new TouchArea()],
        Rect = { Anchor = Anchor.Fill, Margins = 0 },
        Object = { Active = false }
    };

    readonly NestedLock _lock;
    readonly ScreenFade _fade = new();
    readonly FadingView _lastView = new();

    ScreenController()
    {
        With = [KitCanvas.Create(), new ClickSound()];
        Children = [_lastView, _shield, _fade];
        _backdrop = new(_stack);
        _lock = new(locked => _shield.Object.Active = locked);
    }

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

    /// <summary>Whether the game is restarting, or has restarted. Screens lose their data before they are destroyed, so exceptions aren't errors.</summary>
    bool HasRestarted => IsDestroyed || GameRun.Current.IsLoading;

    /// <summary>Returns a component that survives a restart, such as the loading screen or an error message. Creates it if necessary.</summary>
    public static T Persistent<T>() where T : UIComponent, new() => App.Scenes.Persistent.Get<T>(inactive: true) ?? App.Scenes.Persistent.Add(new T());

    /// <summary>Selects a screen for the methods of <see cref="ScreenExtensions"/>, which open it.</summary>
    public static ScreenScope<T> Screen<T>() where T : UIScreen => default;

    /// <summary>Returns the sorting order of a screen. The orders up to the next layer belong to further canvases of the same screen.</summary>
    /// <param name="layer">The index of the screen in the stack.</param>
    public static int GetSortingOrder(int layer) => layer * OrdersPerLayer;

    /// <summary>Makes all screens and the world ignore input until the result is disposed.</summary>
    public static LockInstance LockScreen() => Instance.Lock();

    public LockInstance Lock() => _lock.Lock();

    void ILockable.Unlock(LockInstance token) => _lock.Unlock(token);

    /// <summary>Called for presses while all screens are locked or covered by <see cref="Fade"/>.</summary>
    void IPointerDown.OnPointerDown(PointerEvent e) => App.Pointers.Ignore(e.Pressed, Locked ? "all screens are locked" : "the view is covered");

    /// <summary>Returns the top screen, or null if none is open.</summary>
    public UIScreen? Peek() => _stack.Count > 0 ? _stack[^1] : null;

    /// <summary>Returns the top screen if it has this type, otherwise null.</summary>
    public T? GetTopScreen<T>() where T : UIScreen => Peek() as T;

    public bool IsScreen<T>() where T : UIScreen => Peek() is T;

    public bool HasInStack(UIScreen screen) => _stack.Contains(screen);

    public bool HasInStack<T>() where T : class => _stack.Exists(screen => screen is T);

    /// <summary>Returns whether another open screen covers the whole window.</summary>
    public bool HasFullScreenBehind(UIScreen screen) => _stack.Exists(other => other != screen && other.screenControlMode == UIScreen.ScreenControlMode.Full);

    /// <summary>Returns whether the HUD is visible behind a screen. Other open screens can cover it, or replace it with a blurred picture.</summary>
    public bool HasCountersBehind(UIScreen screen) => !HasFullScreenBehind(screen) && !_stack.Exists(other => other != screen && other.fade != null);

    /// <summary>Returns whether a screen above this one blocks clicks on it.</summary>
    public bool IsCovered(UIScreen screen) =>
        _stack.IndexOf(screen) is >= 0 and var index
        && _stack.FindIndex(index + 1, above => above.screenControlMode != UIScreen.ScreenControlMode.None) >= 0;

    /// <summary>Passes the back key to the top screen.</summary>
    /// <returns>Whether the key was handled. Always false while the top screen is locked, for example because it is opening.</returns>
    public bool TryHandleBack() => !Locked && Peek() is { Locked: false } top && BackKey.Press(top);

    Task Queue(Func<Task> change) => Queue(async () =>
    {
        await change();
        return true;
    });

    /// <summary>Changes the stack when all earlier changes have ended.</summary>
    Task<T> Queue<T>(Func<Task<T>> change) => _operations.Add(async () =>
    {
        CheckAlive();
        try
        {
            return await Run(change);
        }
        catch (Exception failure) when (HasRestarted && failure is not OperationCanceledException)
        {
            throw new OperationCanceledException("The game has restarted, so the screen has lost its data.", failure);
        }
    });

    /// <summary>Runs a change. Afterwards, the top screen is active, even if the change has failed.</summary>
    async Task<T> Run<T>(Func<Task<T>> change)
    {
        try
        {
            return await change();
        }
        finally
        {
            // The screen above this one has closed or couldn't be opened.
            if (!IsDestroyed && Peek() is { opened: true, active: false } top)
                await top.OnActivate(push: false);
        }
    }

    /// <summary>Throws an exception if a restart has destroyed the controller while a change was waiting.</summary>
    void CheckAlive()
    {
        if (IsDestroyed)
            throw new OperationCanceledException("The game has restarted, so its screens no longer exist.");
    }
}
