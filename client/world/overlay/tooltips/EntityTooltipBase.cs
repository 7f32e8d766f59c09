using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>A tooltip above an entity that fades in and out: <c>entity.ui.AddUI(tooltip, height); tooltip.Show(entity);</c>.</summary>
public abstract class EntityTooltipBase : UIComponent
{
    const float FadeTime = .1f;

    readonly CanvasGroup _canvasGroup = new() { Alpha = 0, IsClosed = true };

    protected EntityTooltipBase()
    {
        Object.Active = false;
        // The tooltip has no size of its own. Its content is centred above its position.
        Rect.Size = default;
        Rect.Pivot = new(.5f, 0);
        With = [_canvasGroup];
    }

    /// <summary>Raised when the tooltip opens, and when it has faded out after <see cref="Close"/>.</summary>
    public event Action? OnShow, OnClosed;

    /// <summary>Raised when the tooltip is destroyed, even if it is still open. Then <see cref="OnClosed"/> isn't raised.</summary>
    public event Action<EntityTooltipBase>? OnDestroyed;

    /// <summary>Whether the tooltip is hidden during scenarios that begin while it is open. It reappears afterwards.</summary>
    public virtual bool HideOnScenario => true;

    /// <summary>The tooltip's position among those of its entity: 0 is in front, 1 behind it and so on. Tooltips with a negative value aren't sorted.</summary>
    public virtual int ReverseSiblingIndex => -1;

    /// <summary>Whether the tooltip is destroyed when it closes. Otherwise it can be shown again.</summary>
    public virtual bool DestroyOnClose => false;

    /// <summary>Whether the tooltip is open: true from the call of <see cref="Show"/> until that of <see cref="Close"/>.</summary>
    public bool Shown { get; private set; }

    /// <summary>Whether the tooltip has finished fading in or out.</summary>
    public bool AnimationComplete => !_canvasGroup.IsClosed;

    /// <summary>The entity for which the tooltip was last shown.</summary>
    protected EntityBehaviour? entityBehaviour { get; private set; }

    /// <summary>Returns whether the tooltip is hidden while a screen of this type is open. The screen for skins has its own signs above buildings.</summary>
    public virtual bool HideOnScreen(ScreenType screen) => screen == ScreenType.Skin;

    /// <summary>Shows the tooltip. Completes when it has faded in.</summary>
    public virtual Task Show(EntityBehaviour entity)
    {
        Shown = true;
        entityBehaviour = entity;
        OnShow?.Invoke();
        return FadeTo(visible: true);
    }

    /// <summary>Fades the tooltip out, if it is open. If it is shown again in the meantime, it stays.</summary>
    public virtual void Close()
    {
        if (Shown)
            CloseAsync().Forget();
    }

    protected override void OnDestroy()
    {
        Shown = false;
        OnDestroyed?.Invoke(this);
    }

    async Task CloseAsync()
    {
        Shown = false;
        bool isHidden = await FadeTo(visible: false);
        if (!isHidden)
            return;
        OnClosed?.Invoke();
        if (DestroyOnClose)
            this.DestroyObject();
    }

    /// <summary>Fades the tooltip in or out. Clicks on it, or on what is behind it, are ignored meanwhile: they were meant for what was there before.</summary>
    /// <returns>False if another fade has replaced this one.</returns>
    async Task<bool> FadeTo(bool visible)
    {
        Object.Active = true;
        _canvasGroup.IsClosed = true;
        bool hasEnded = await _canvasGroup.FadeTo(visible ? 1 : 0, FadeTime).InRealTime().Ended;
        if (!hasEnded)
            return false;
        Object.Active = visible;
        _canvasGroup.IsClosed = false;
        return true;
    }
}
