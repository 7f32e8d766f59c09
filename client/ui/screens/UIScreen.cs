using System.Runtime.CompilerServices;

namespace Corvane.Gui;

/// <summary>A screen or popup. It is created once. The <see cref="ScreenController"/> can then open it many times, each time with new data.</summary>
/// <remarks>
/// <para>Create the content in a constructor without parameters, and implement <see cref="IScreenSetup"/>. An <see cref="IWindow"/>
/// in it is animated automatically when the screen opens and closes; a screen without one fades.
/// Overrides of life-cycle methods must call the base method.</para>
/// <para>Never await the opening or closing of a screen inside a life-cycle method: all of them run in one queue.</para>
/// <para><c>await screen</c> waits until the screen has closed.</para>
/// </remarks>
[Template]
public abstract partial class UIScreen : UIObject, IControllerComponent, INotifyCompletion
{
    readonly Canvas _canvas = KitCanvas.Create();
    readonly List<IModulesSubscriber> _moduleListeners = [];

    /// <summary>The canvases in the screen that have their own sorting order, with its original value. Null until the screen first opens.</summary>
    List<(Canvas Canvas, int Order)>? _childCanvases;

    /// <summary>Continues the code that awaits the screen.</summary>
    Action? _closeListeners;

    /// <summary>Runs until the time that was given to <see cref="CloseAt"/>.</summary>
    Timer? _closing;

    /// <summary>Whether the player has clicked outside the screen to close it. <see cref="ScreenController.ScreenClose"/> reports this.</summary>
    bool _outsideClick;

    protected UIScreen()
    {
        With = [_canvas, clickDelay];
        popupHider = new(this);
        Children = [popupHider];
        Own(() => fade?.DisposeTexture());
    }

    /// <summary>How a screen affects everything behind it.</summary>
    public enum ScreenControlMode
    {
        /// <summary>The player can use the world behind the screen.</summary>
        None = 0,

        /// <summary>A click outside the screen closes it.</summary>
        Popup = 1,

        /// <summary>A click outside the screen closes it. Everything behind the screen is darkened.</summary>
        PopupFade = 2,

        /// <summary>The screen covers the whole window. Screens behind it aren't drawn.</summary>
        Full = 3,
    }

    /// <summary>Whether the screen is open. This includes the time in which it opens and closes.</summary>
    public bool opened { get; private set; }

    /// <summary>Whether the screen is the top one and has opened completely.</summary>
    public bool active { get; private set; }

    /// <summary>Whether the screen is open and isn't covered by a <see cref="ScreenControlMode.Full"/> screen.</summary>
    public bool visible { get; private set; }

    /// <summary>The index of the screen in the stack. The lowest screen has index 0.</summary>
    public int layer { get; private set; }

    /// <summary>Whether the screen is closing because of <see cref="Close"/> or a click outside.</summary>
    /// <remarks>With <see cref="ScreenControlMode.None"/>, the player can already use the world behind it.</remarks>
    internal bool IsLeaving { get; private set; }

    public bool CanUnload => Releasable && !opened && !Locked;

    public PopupHider popupHider { get; }

    /// <summary>Whether the screen may be removed when memory runs low. It is then created again when it next opens.</summary>
    public virtual bool Releasable => true;

    public virtual ScreenControlMode screenControlMode => ScreenControlMode.PopupFade;

    /// <summary>The type of the screen. It decides whether tooltips in the world are hidden and whether the season pass is advertised.</summary>
    public virtual ScreenType screenType => ScreenType.Default;

    /// <summary>Whether the player can press the world while the screen is locked. The screen handles these presses when it is unlocked.</summary>
    internal virtual bool KeepsEarlyPresses => false;

    /// <summary>Whether clicks work as soon as the screen appears. By default, they are ignored for a moment, because the player must see it first.</summary>
    protected virtual bool AcceptsClicksAtOnce => false;

    protected ClickDelay clickDelay { get; } = new();

    /// <summary>Ignores clicks for a moment, because the player sees something new.</summary>
    internal void DelayClicks()
    {
        if (!AcceptsClicksAtOnce)
            clickDelay.Begin();
    }

    protected override void LockInternal() => popupHider.UpdateInput();

    protected override void UnlockInternal() => popupHider.UpdateInput();

    protected static float ScreenWidth => KitCanvas.Width;

    /// <summary>Returns the scale at which content of this width fits into the window. It is at most 1.</summary>
    protected static float FitWidth(float width) => WindowFit.GetScale(width);

    /// <summary>Adapts the screen to the size of the window. Called when the screen opens, and whenever the size changes while it is open.</summary>
    protected virtual void Arrange() { }

    protected override void OnEnable()
    {
        OwnWhileEnabled(App.Window.Resized.Follow(Arrange));
        Arrange();
    }

    /// <summary>Whether the screen is closed. <c>await screen</c> then continues immediately.</summary>
    public bool IsCompleted => !opened;

    public UIScreen GetAwaiter() => this;

    public void GetResult() { }

    /// <summary>Used by <c>await screen</c>. The continuation runs when the screen is hidden, but before the screen below it becomes active.</summary>
    public void OnCompleted(Action continuation) => _closeListeners += continuation;

    /// <summary>Closes the screen after other screens have finished opening or closing, if it is the top screen at that time.</summary>
    public virtual void Close() => CloseOnce().Forget();

    /// <summary>Closes the screen at a moment of game time, unless it closes earlier. Null cancels this.</summary>
    protected void CloseAt(Timestamp? time) => Timer.SetTimeout(ref _closing, Close, time);

    /// <summary>Closes the screen because the player has clicked something else. This counts as a click outside the screen.</summary>
    /// <returns>Whether the screen is closed. It stays open if it is locked or isn't the top one.</returns>
    public async Task<bool> CloseForOutsideClick()
    {
        if (Locked)
            return false;
        _outsideClick = true;
        await CloseOnce();
        // If the screen is still open, it may later close for another reason.
        _outsideClick = false;
        return !opened;
    }

    /// <summary>Called when the player clicks outside the screen. By default, this closes the screen, unless it is an <see cref="IModalScreen"/>.</summary>
    public virtual void OutsideClick()
    {
        if (this is IModalScreen)
            return;
        _outsideClick = true;
        Close();
    }

    /// <summary>Closes the screen. Locks it first, so that further clicks on it are ignored.</summary>
    async Task CloseOnce()
    {
        IsLeaving = true;
        using var busy = Lock();
        using var end = new Finally(() => IsLeaving = false);
        await ScreenController.Instance.PopScreen(this);
    }

    /// <summary>Calls a method when modules change while the screen is on top: <c>SubscribeWhenActive(Refresh).To&lt;Inventory&gt;()</c>.</summary>
    /// <remarks>Call this once. The method is also called when the screen becomes the top one.</remarks>
    protected internal IModulesSubscriber SubscribeWhenActive(Action callback)
    {
        var subscriber = new ClientProfile.ModulesSubscriber(callback);
        _moduleListeners.Add(subscriber);
        return subscriber;
    }

    /// <summary>Releases the pictures of world objects that the screen shows.</summary>
    public void ReleaseResources()
    {
        foreach (var image in Object.AllBelow<Image>(inactive: true))
            if (UIPrefabRenderManager.ReleaseSprite(image.Sprite))
                image.Sprite = null;
    }

    // The life-cycle methods. The controller calls them in this order: PreSetup, OnVisibilityChange, OnOpen, OnActivate, OnDeactivate, OnClose.
    // While the screen is open, it is also deactivated when another screen opens above it, and activated again when that one closes.

    /// <summary>Called when the screen is added to the stack. Sets the sorting orders of its canvases.</summary>
    protected internal virtual void PreSetup(int layer)
    {
        this.layer = layer;
        int order = ScreenController.GetSortingOrder(layer);
        _canvas.SortingOrder = order;
        // These canvases keep their relative order, in front of this screen and behind the next one.
        _childCanvases ??= [.. Object.AllBelow<Canvas>(inactive: true).ToArray()
            .Where(canvas => canvas != _canvas && canvas.SortingOrder != null)
            .Select(canvas => (canvas, canvas.SortingOrder!.Value))];
        foreach (var (canvas, own) in _childCanvases)
            if (canvas.Alive() != null)
                canvas.SortingOrder = order + own;
    }

    /// <summary>Called when the screen opens or closes, and when a <see cref="ScreenControlMode.Full"/> screen starts or stops covering it.</summary>
    protected internal virtual void OnVisibilityChange(bool visible)
    {
        this.visible = visible;
        _canvas.Enabled = visible;
    }

    /// <summary>Called at the beginning of <see cref="OnOpen"/>, while the screen is still hidden. Overrides needn't call the base method.</summary>
    protected virtual void OnOpening() { }

    /// <summary>Shows the screen. Completes when the player can use it.</summary>
    protected internal virtual async Task OnOpen()
    {
        OnOpening();
        opened = true;
        _outsideClick = false;
        OnVisibilityChange(true);
        Object.Active = true;
        popupHider.Setup(screenControlMode);
        DelayClicks();
        OnPlaySound(SoundEvent.OnOpen);
        // The animations need the final positions of all parts.
        Rect.LayoutNow();
        using (Lock())
            await Task.WhenAll(Delay(Fade(Object, fadeIn: true, force: true)), PlayOpenAnim());
        // Without an exception, overrides would continue after the restart.
        if (IsDestroyed)
            throw new OperationCanceledException("The game has restarted while the screen was opening.");
    }

    /// <summary>Called when the screen becomes the top one.</summary>
    /// <param name="push">True if the screen was just opened, false if the one above it has closed.</param>
    protected internal virtual Task OnActivate(bool push)
    {
        if (active)
        {
            Log.Warning($"Screen {Object.Name} already active", this);
            return Task.CompletedTask;
        }
        OnPlaySound(SoundEvent.OnActivate);
        active = true;
        if (!push)
            DelayClicks();
        _moduleListeners.ForEach(subscriber => subscriber.Subscribe());
        return Task.CompletedTask;
    }

    /// <summary>Called when the screen is no longer the top one.</summary>
    /// <param name="pop">True if the screen closes, false if another one opens above it.</param>
    protected internal virtual Task OnDeactivate(bool pop)
    {
        OnPlaySound(SoundEvent.OnDeactivate);
        Deactivate();
        return Task.CompletedTask;
    }

    /// <summary>Ends what <see cref="OnActivate"/> has started. Can be called repeatedly.</summary>
    void Deactivate()
    {
        active = false;
        _moduleListeners.ForEach(subscriber => subscriber.Unsubscribe());
    }

    /// <summary>Plays the closing animations, then hides the screen.</summary>
    protected internal virtual async Task OnClose()
    {
        _closing?.Stop();
        OnPlaySound(SoundEvent.OnClose);
        popupHider.Hide();
        // A screen without a window fades out as a single picture, so its parts needn't fade.
        float fading = Object.GetBelow<IWindow>() == null ? 0 : Fade(Object, fadeIn: false, force: true);
        using (Lock())
            await Task.WhenAll(Delay(fading), PlayCloseAnim());
        EndClose();
    }

    /// <summary>Hides the screen and continues the code that awaits it. Does nothing if the screen is already closed or the game restarts.</summary>
    internal void EndClose()
    {
        if (!opened || IsDestroyed)
            return;
        // Usually OnDeactivate has already done this, but it may have failed.
        Deactivate();
        HideAllParts();
        opened = false;
        foreach (var listener in Delegate.EnumerateInvocationList(Utils.Take(ref _closeListeners)))
            Guard.Run(listener, this);
        EventManager.Instance.Dispatch(new ScreenController.ScreenClose(this, _outsideClick));
    }

    protected internal virtual void HideAllParts()
    {
        OnVisibilityChange(false);
        Object.Active = false;
    }

    static Task Delay(float seconds) => seconds > 0 ? Wait.RealSeconds(seconds).AsTask() : Task.CompletedTask;
}
