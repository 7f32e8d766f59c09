using System.Runtime.CompilerServices;
using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>A screen or popup. It is built once, and the <see cref="ScreenController"/> opens it again and again, each time after its setup.</summary>
/// <remarks>
/// <para>Write it as the tree that it shows, with a constructor without arguments, and give it an <see cref="IScreenSetup"/>.
/// An <see cref="IWindow"/> in it moves by itself when the screen opens and closes; a screen without one fades. Overrides of the steps call their base.</para>
/// <para>Never await a show or a close inside one of the steps: they all wait in one queue.</para>
/// <para><c>await screen</c> waits until it has closed.</para>
/// </remarks>
[Template]
public abstract class UIScreen : UIObject, IControllerComponent, INotifyCompletion
{
    const string OPEN_TRIGGER = "Open", CLOSE_TRIGGER = "Close";

    /// <summary>Seconds in which a screen without a window comes and goes.</summary>
    const float FadeTime = .2f, FadeOutTime = .14f;

    readonly Canvas _canvas = KitCanvas.Create();
    List<IModulesSubscriber>? _moduleListeners;
    List<(Canvas Canvas, int Order)>? _childCanvases;
    Action? _closeListeners;
    bool _outsideClick;

    protected UIScreen()
    {
        With = [_canvas, clickDelay];
        popupHider = new(this);
        Children = [popupHider];
        Own(ReleaseFade);
    }

    /// <summary>How a screen treats what lies behind it.</summary>
    public enum ScreenControlMode
    {
        /// <summary>The world behind it can be played in.</summary>
        None = 0,

        /// <summary>A tap beside it closes it.</summary>
        Popup = 1,

        /// <summary>The same, before a veil.</summary>
        PopupFade = 2,

        /// <summary>It covers everything. What lies below is not drawn.</summary>
        Full = 3,
    }

    public enum SoundEvent
    {
        OnActivate = 0,
        OnDeactivate = 1,
        OnOpen = 2,
        OnClose = 3,
    }

    /// <summary>From the beginning of its opening to the end of its closing.</summary>
    public bool opened { get; private set; }

    /// <summary>It is the top screen.</summary>
    public bool active { get; private set; }

    /// <summary>No <see cref="ScreenControlMode.Full"/> screen covers it.</summary>
    public bool visible { get; private set; }

    /// <summary>Its place in the stack.</summary>
    public int layer { get; private set; }

    /// <summary>It is built anew for its next opening when the memory gets short.</summary>
    public virtual bool Releasable => true;

    public virtual ScreenControlMode screenControlMode => ScreenControlMode.PopupFade;

    /// <summary>Other parts of the game know the screen by this.</summary>
    public virtual ScreenType screenType => ScreenType.Default;

    public bool CanUnload => Releasable && !opened && !Locked;

    public PopupHider popupHider { get; }

    /// <summary>It closes, and what lies behind it can be used again where that was possible before.</summary>
    internal bool IsLeaving { get; private set; }

    /// <summary>Lets <c>await screen</c> go on at once when it is closed.</summary>
    public bool IsCompleted => !opened;

    /// <summary>Plays <see cref="OPEN_TRIGGER"/> and <see cref="CLOSE_TRIGGER"/>, in states with these tags.</summary>
    protected Animator? mainAnimator { get; init; }

    /// <summary>Shows the world blurred behind the screen. Once it is all there, the world itself is no longer drawn.</summary>
    protected internal Picture? fade { get; init; }

    protected ClickDelay clickDelay { get; } = new();

    /// <summary>In units of the screens' canvas.</summary>
    protected static float ScreenWidth => KitCanvas.Width;

    /// <summary>The scale at which something so wide fits the window: 1, but for narrow ones.</summary>
    protected static float FitWidth(float width) => MathF.Min(1, (ScreenWidth - 24) / width);

    /// <summary>A <see cref="fade"/> that fills the window and lets clicks through.</summary>
    protected static Picture BlurredWorld() => new() { Color = Color.White.Fade(0), TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    public UIScreen GetAwaiter() => this;

    public void GetResult() { }

    /// <summary>Runs the action inside the step that closes the screen.</summary>
    public void OnCompleted(Action continuation) => _closeListeners += continuation;

    /// <summary>Gives back the pictures that were made for it.</summary>
    public void ReleaseResources()
    {
        foreach (var image in Object.AllBelow<Image>(inactive: true))
            if (UIPrefabRenderManager.ReleaseSprite(image.Sprite))
                image.Sprite = null;
    }

    /// <summary>Closes the screen, if it is on top when its turn comes.</summary>
    public virtual void Close() => CloseOnce().Forget();

    /// <summary>Closes it for something else that the player turns to. They have tapped beside it, too.</summary>
    /// <returns>False when it works, and so stays.</returns>
    public async Task<bool> GiveWay()
    {
        if (Locked)
            return false;
        _outsideClick = true;
        await CloseOnce();
        _outsideClick = false;
        return !opened;
    }

    /// <summary>The player has tapped beside it.</summary>
    public virtual void OutsideClick()
    {
        _outsideClick = true;
        Close();
    }

    /// <summary>A callback for changes of modules, while the screen is on top. Call it once and name the modules: <c>SubscribeWhenActive(Refresh).To&lt;Inventory&gt;()</c>.</summary>
    /// <remarks>It is also called when the screen gets on top.</remarks>
    protected internal IModulesSubscriber SubscribeWhenActive(Action callback)
    {
        var subscriber = new ClientProfile.ModulesSubscriber(callback);
        (_moduleListeners ??= []).Add(subscriber);
        return subscriber;
    }

    /// <summary>It is locked, but presses on the world come to it, and wait there until it isn't.</summary>
    internal virtual bool KeepsEarlyPresses => false;

    /// <summary>The player goes on with what they were doing, and needn't look first.</summary>
    protected virtual bool AnswersAtOnce => false;

    /// <summary>Fits the screen to the size of the window: before it opens, and whenever that changes.</summary>
    protected virtual void Arrange() { }

    protected override void OnEnable()
    {
        OwnWhileEnabled(App.Window.Resized.Follow(Arrange));
        Arrange();
    }

    // Steps of its life, in the order in which the controller calls them

    /// <summary>It gets its place in the stack.</summary>
    protected internal virtual void PreSetup(int layer)
    {
        this.layer = layer;
        int order = ScreenController.GetSortingOrder(layer);
        _canvas.SortingOrder = order;
        if (_childCanvases == null)
            CollectCanvases();
        foreach (var (canvas, own) in _childCanvases!)
            if (canvas.Alive() != null)
                canvas.SortingOrder = order + own;
    }

    /// <summary>A <see cref="ScreenControlMode.Full"/> screen covers it, or no longer does.</summary>
    protected internal virtual void OnVisibilityChange(bool visible)
    {
        this.visible = visible;
        _canvas.Enabled = visible;
    }

    protected internal virtual async Task OnOpen()
    {
        opened = true;
        _outsideClick = false;
        OnVisibilityChange(true);
        Object.Active = true;
        popupHider.Setup(screenControlMode);
        DelayClicks();
        OnPlaySound(SoundEvent.OnOpen);
        // Movements start from where things lie.
        Rect.LayoutNow();
        using (Lock())
            await Task.WhenAll(Delay(Fade(Object, fadeIn: true, force: true)), PlayOpenAnim());
    }

    /// <summary>The picture of the world that <see cref="fade"/> shows, or of the screen that covers it.</summary>
    protected internal virtual RenderTarget CaptureWorld() => App.Graphics.Capture(WorldBackdrop.Blur, withUI: ScreenController.Instance.HasFullScreenBehind(this));

    /// <summary>It is the top screen now.</summary>
    /// <param name="push">It was just opened; else the one above it has closed.</param>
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
        _moduleListeners?.ForEach(subscriber => subscriber.Subscribe());
        return Task.CompletedTask;
    }

    /// <summary>It is no longer the top screen.</summary>
    /// <param name="pop">It closes; else another one opens above it.</param>
    protected internal virtual Task OnDeactivate(bool pop)
    {
        OnPlaySound(SoundEvent.OnDeactivate);
        StopListening();
        return Task.CompletedTask;
    }

    protected internal virtual async Task OnClose()
    {
        OnPlaySound(SoundEvent.OnClose);
        popupHider.Hide();
        // Of a screen without a window only a picture is left, and all parts are in it.
        float fading = Object.GetBelow<IWindow>() == null ? 0 : Fade(Object, fadeIn: false, force: true);
        using (Lock())
            await Task.WhenAll(Delay(fading), PlayCloseAnim());
        EndClose();
    }

    /// <summary>The player sees something else than a moment ago.</summary>
    internal void DelayClicks()
    {
        if (!AnswersAtOnce)
            clickDelay.Begin();
    }

    /// <summary>Hides it and tells those who wait for its end. Nothing happens when that is done already, or when the game restarts.</summary>
    internal void EndClose()
    {
        if (!opened || IsDestroyed)
            return;
        // Also after a step that has failed.
        StopListening();
        HideAllParts();
        opened = false;
        var listeners = _closeListeners;
        _closeListeners = null;
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try
            {
                listener();
            }
            catch (Exception failure)
            {
                Log.Exception(failure, this);
            }
        EventManager.Instance.Dispatch(new ScreenController.ScreenClose(this, _outsideClick));
    }

    /// <summary>The picture of the world is as large as the window.</summary>
    internal void ReleaseFade()
    {
        if (fade is not { Texture: { } texture } picture)
            return;
        picture.Texture = null;
        texture.Dispose();
    }

    protected internal virtual void HideAllParts()
    {
        OnVisibilityChange(false);
        Object.Active = false;
    }

    /// <summary>Nobody waits for a screen that comes up: it can be used at once.</summary>
    protected virtual Task PlayOpenAnim()
    {
        var window = Object.GetBelow<IWindow>();
        if (window == null || ScreenController.LastView.IsHeld)
            ScreenController.LastView.Fade(FadeTime);
        window?.Open();
        return PlayAnimationTrigger(OPEN_TRIGGER);
    }

    /// <summary>Nobody waits for a screen without a window either: only a picture of it is left, and what lies behind can be used at once.</summary>
    protected virtual Task PlayCloseAnim()
    {
        var closing = PlayAnimationTrigger(CLOSE_TRIGGER);
        if (Object.GetBelow<IWindow>() is { } window)
            return Task.WhenAll(window.Close().Ended, closing);
        if (!ScreenController.LastView.IsHeld)
            ScreenController.LastView.Fade(FadeOutTime);
        return closing;
    }

    /// <summary>Heard as it opens.</summary>
    protected virtual SoundData? openSound => SoundConfig.C.defaultPanelOpen;

    protected virtual void OnPlaySound(SoundEvent sound)
    {
        if (sound == SoundEvent.OnOpen)
            openSound.PlayOnceInUI();
        else if (sound == SoundEvent.OnClose)
            SoundConfig.C.defaultPanelClose.PlayOnceInUI();
    }

    protected Task PlayAnimationTrigger(string trigger) => mainAnimator?.PlayAsync(trigger) ?? Task.CompletedTask;

    protected override void LockInternal() => popupHider.UpdateInput();

    protected override void UnlockInternal() => popupHider.UpdateInput();

    void StopListening()
    {
        active = false;
        _moduleListeners?.ForEach(subscriber => subscriber.Unsubscribe());
    }

    /// <summary>A second click mustn't do again what the first has done.</summary>
    async Task CloseOnce()
    {
        IsLeaving = true;
        using var busy = Lock();
        try
        {
            await ScreenController.Instance.PopScreen(this);
        }
        finally
        {
            IsLeaving = false;
        }
    }

    static Task Delay(float seconds) => seconds > 0 ? Wait.RealSeconds(seconds).AsTask() : Task.CompletedTask;

    /// <summary>Canvases with an order of their own keep it among each other, above this screen and below the next.</summary>
    void CollectCanvases()
    {
        _childCanvases = [];
        foreach (var canvas in Object.AllBelow<Canvas>(inactive: true))
            if (canvas != _canvas && canvas.SortingOrder is { } order)
                _childCanvases.Add((canvas, order));
    }
}
