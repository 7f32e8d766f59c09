namespace Corvane.Gui;

/// <summary>A screen or popup. It is created once. The <see cref="ScreenController"/> can then open it many times, each time with new data.</summary>
/// <remarks>
/// Create the content in a constructor without parameters, and implement <see cref="IScreenSetup"/>. An <see cref="IWindow"/>
/// in it is animated automatically when the screen opens and closes; a screen without one fades.
/// The other parts contain the screen's life cycle, its closing and its animations.
/// </remarks>
[Template]
public abstract partial class UIScreen : UIObject, IControllerComponent
{
    protected UIScreen()
    {
        With = [_canvas, clickDelay];
        popupHider = new(this);
        Children = [popupHider];
        FollowWhileEnabled(() => App.Window.Resized.Follow(Arrange));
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

    public virtual ScreenControlMode screenControlMode => ScreenControlMode.PopupFade;

    /// <summary>The type of the screen. It decides whether tooltips in the world are hidden and whether the season pass is advertised.</summary>
    public virtual ScreenType screenType => ScreenType.Default;

    /// <summary>Whether the screen may be removed when memory runs low. It is then created again when it next opens.</summary>
    public virtual bool Releasable => true;

    public bool CanUnload => Releasable && !opened && !Locked;

    public PopupHider popupHider { get; }

    /// <summary>Whether the player can press the world while the screen is locked. The screen handles these presses when it is unlocked.</summary>
    internal virtual bool KeepsEarlyPresses => false;

    /// <summary>Ignores clicks for a moment when the player sees something new. Disabled in screens where clicks must work immediately.</summary>
    protected internal ClickDelay clickDelay { get; } = new();

    protected static float ScreenWidth => KitCanvas.Width;

    /// <summary>Returns the scale at which content of this width fits into the window. It is at most 1.</summary>
    protected static float FitWidth(float width) => WindowFit.GetScale(width);

    /// <summary>Releases the pictures of world objects that the screen shows.</summary>
    public void ReleaseResources()
    {
        foreach (var image in Object.AllBelow<Image>(inactive: true))
            if (UIPrefabRenderManager.ReleaseSprite(image.Sprite))
                image.Sprite = null;
    }

    internal void PrepareUnload()
    {
        ReleaseResources();
        EventManager.Instance.Dispatch(new ScreenController.ScreenUnload(this));
    }

    /// <summary>Adapts the screen to the size of the window. Called when the screen opens, and whenever the size changes while it is open.</summary>
    protected virtual void Arrange() { }

    protected override void OnEnable() => Arrange();

    protected override void LockInternal() => popupHider.UpdateInput();
    protected override void UnlockInternal() => popupHider.UpdateInput();
}
