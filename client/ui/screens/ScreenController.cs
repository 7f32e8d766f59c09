namespace Corvane.Gui;

/// <summary>Opens and closes all screens. To open a screen, call <c>ScreenController.Screen&lt;ShopScreen&gt;().Show()</c>.</summary>
/// <remarks>The open screens form a stack. The part Stack contains it, and the parts Opening and Closing change it.
/// Never await the opening or closing of a screen inside a life-cycle method of a screen, because each would wait for the other.</remarks>
public sealed partial class ScreenController : UIComponent, ILockable, IPointerDown
{
    readonly WorldBackdrop _backdrop;

    /// <summary>Blocks all clicks while the controller is locked.</summary>
    readonly Panel _shield = new Panel { With = [new Canvas { SortingOrder = CanvasOrder.Shield }, new TouchArea()], Object = { Active = false } }
        .In(Anchor.Fill);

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

    /// <summary>Covers the view, for example before and after a plane race. Journeys to other maps use the <see cref="LoadingScreen"/> instead.</summary>
    public static ScreenFade Fade => Instance._fade;

    /// <summary>A picture of the previous view that fades out over the new one.</summary>
    public static FadingView LastView => Instance._lastView;

    /// <summary>Whether the player must wait because a screen is opening, closing or locked.</summary>
    public bool IsBusy => InTransition || Locked || Peek() is { Locked: true };

    public bool Locked => _lock.Locked;

    /// <summary>Returns a component that survives a restart, such as the loading screen or an error message. Creates it if necessary.</summary>
    public static T Persistent<T>() where T : UIComponent, new() => App.Scenes.Persistent.Get<T>(inactive: true) ?? App.Scenes.Persistent.Add(new T());

    /// <summary>Selects a screen for the methods of <see cref="ScreenExtensions"/>, which open it.</summary>
    public static ScreenScope<T> Screen<T>() where T : UIScreen => default;

    /// <summary>Makes all screens and the world ignore input until the result is disposed.</summary>
    public static LockInstance LockScreen() => Instance.Lock();

    public LockInstance Lock() => _lock.Lock();

    void ILockable.Unlock(LockInstance token) => _lock.Unlock(token);

    /// <summary>Called for presses while all screens are locked or covered by <see cref="Fade"/>.</summary>
    void IPointerDown.OnPointerDown(PointerEvent e) => App.Pointers.Ignore(e.Pressed, Locked ? "all screens are locked" : "the view is covered");

    /// <summary>Passes the back key to the top screen.</summary>
    /// <returns>Whether the key was handled. Always false while the top screen is locked, for example because it is opening.</returns>
    public bool TryHandleBack() => !Locked && Peek() is { Locked: false } top && BackKey.Press(top);
}
