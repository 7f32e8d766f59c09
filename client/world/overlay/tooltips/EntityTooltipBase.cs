using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>
/// Hangs over an entity and fades in and out: <c>entity.ui.AddUI(tooltip, height); tooltip.Show(entity);</c>. The entity's
/// holder keeps it in place and scales it with the view.
/// </summary>
public abstract class EntityTooltipBase : UIComponent
{
    const float FadeTime = .1f;

    readonly CanvasGroup _canvasGroup = new() { Alpha = 0 };

    protected EntityTooltipBase()
    {
        Object.Active = false;
        // What it shows stands above this point.
        Rect.Size = default;
        Rect.Pivot = new(.5f, 0);
        With = [_canvasGroup];
    }

    public event Action? OnShow, OnClosed;

    public event Action<EntityTooltipBase>? OnDestroyed;

    /// <summary>It isn't seen while a story is told.</summary>
    public virtual bool HideOnScenario => true;

    /// <summary>Its place among the tooltips of an entity: 0 lies in front. Below 0 it has none.</summary>
    public virtual int ReverseSiblingIndex => -1;

    /// <summary>It is made anew each time.</summary>
    public virtual bool DestroyOnClose => false;

    /// <summary>From the call of <see cref="Show"/> to that of <see cref="Close"/>.</summary>
    public bool Shown { get; private set; }

    /// <summary>It neither comes nor goes at the moment.</summary>
    public bool AnimationComplete { get; private set; }

    /// <summary>What it was last shown for.</summary>
    protected EntityBehaviour? entityBehaviour { get; private set; }

    /// <summary>It isn't seen while such a screen is open.</summary>
    public virtual bool HideOnScreen(ScreenType screen) => screen == ScreenType.Skin;

    /// <summary>Ends when it is all there.</summary>
    public virtual Task Show(EntityBehaviour entity)
    {
        Shown = true;
        entityBehaviour = entity;
        OnShow?.Invoke();
        return FadeTo(visible: true);
    }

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
        if (!await FadeTo(visible: false))
            return;
        OnClosed?.Invoke();
        if (DestroyOnClose)
            this.DestroyObject();
    }

    /// <summary>Nothing in it can be pressed until it is all there, nor what lies behind.</summary>
    /// <returns>False when it was called back meanwhile.</returns>
    async Task<bool> FadeTo(bool visible)
    {
        AnimationComplete = false;
        Object.Active = true;
        _canvasGroup.IsClosed = true;
        if (!await _canvasGroup.FadeTo(visible ? 1 : 0, FadeTime).InRealTime().Ended)
            return false;
        Object.Active = visible;
        _canvasGroup.IsClosed = false;
        return AnimationComplete = true;
    }
}
