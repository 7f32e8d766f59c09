namespace Corvane.Gui;

// The life cycle. The controller calls these methods in this order: PreSetup, OnVisibilityChange, OnOpen, OnActivate, OnDeactivate, and OnClose in the part
// Closing. While the screen is open, it is also deactivated when another screen opens above it, and activated again when that one closes.
// Overrides must call the base method. They must never await the opening or closing of a screen, because all of this runs in one queue.
public abstract partial class UIScreen
{
    readonly Canvas _canvas = KitCanvas.Create();
    readonly List<IModulesSubscriber> _moduleListeners = [];

    /// <summary>The canvases in the screen that have their own sorting order, with its original value. Null until the screen first opens.</summary>
    List<(Canvas Canvas, int Order)>? _childCanvases;

    /// <summary>The index of the screen in the stack. The lowest screen has index 0.</summary>
    public int layer { get; private set; }

    /// <summary>Whether the screen is open and isn't covered by a <see cref="ScreenControlMode.Full"/> screen.</summary>
    public bool visible { get; private set; }

    /// <summary>Whether the screen is open. This includes the time in which it opens and closes.</summary>
    public bool opened { get; private set; }

    /// <summary>Whether the screen is the top one and has opened. Its window may still be moving, and the screen may be locked.</summary>
    public bool active { get; private set; }

    /// <summary>Calls a method when modules change while the screen is on top: <c>SubscribeWhenActive(Refresh).To&lt;Inventory&gt;()</c>.</summary>
    /// <remarks>Call this once. The method is also called when the screen becomes the top one.</remarks>
    protected internal IModulesSubscriber SubscribeWhenActive(Action callback)
    {
        var subscriber = new ClientProfile.ModulesSubscriber(callback);
        _moduleListeners.Add(subscriber);
        return subscriber;
    }

    /// <summary>Called when the screen is added to the stack. Sets the sorting orders of its canvases.</summary>
    protected internal virtual void PreSetup(int layer)
    {
        this.layer = layer;
        int order = ScreenController.GetSortingOrder(layer);
        _canvas.SortingOrder = order;
        // The orders of these canvases are relative to that of the screen. With an order below 10, they are behind the next screen.
        _childCanvases ??= [.. Object.AllBelow<Canvas>(inactive: true).ToArray()
            .Where(canvas => canvas != _canvas && canvas.SortingOrder != null)
            .Select(canvas => (canvas, canvas.SortingOrder!.Value))];
        foreach (var (canvas, own) in _childCanvases)
            canvas.Alive()?.SortingOrder = order + own;
    }

    /// <summary>Called when the screen opens or closes, and when a <see cref="ScreenControlMode.Full"/> screen starts or stops covering it.</summary>
    protected internal virtual void OnVisibilityChange(bool visible)
    {
        this.visible = visible;
        _canvas.Enabled = visible;
    }

    protected internal virtual void HideAllParts()
    {
        OnVisibilityChange(false);
        Object.Active = false;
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
        clickDelay.Begin();
        OnPlaySound(SoundEvent.OnOpen);
        // The animations need the final positions of all parts.
        Rect.LayoutNow();
        using (Lock())
            await Task.WhenAll(FadeParts(fadeIn: true), PlayOpenAnim());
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
            clickDelay.Begin();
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
}
