using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>A short notice that rises from its entity and is gone: something is ready.</summary>
public abstract class BaseReadyEntityTooltip : EntityTooltip
{
    const float Height = 50;

    readonly CanvasGroup _floatingGroup = new();
    readonly UIComponent _floatingBlock;
    Tween? _activeTweener;

    protected BaseReadyEntityTooltip(UIComponent content)
    {
        _floatingBlock = content;
        content.Rect.Anchor = Anchor.Center with { Pivot = new(.5f, 0) };
        content.Object.Add(_floatingGroup);
        Children = [content];
    }

    /// <summary>Seconds.</summary>
    public float floatingDuration { get; init; } = 4;

    public override bool DestroyOnClose => true;

    public override async Task Show(EntityBehaviour entity)
    {
        _activeTweener?.Kill();
        FillEntityData(entity);
        Float(0);
        await base.Show(entity);
        if (!IsDestroyed)
            Rise().Forget();
    }

    /// <summary>Shows what is ready.</summary>
    protected abstract void FillEntityData(EntityBehaviour entity);

    /// <summary>Nobody waits for that.</summary>
    async Task Rise()
    {
        // Another showing may have come while this one faded in.
        _activeTweener?.Kill();
        _activeTweener = this.Animate(0, 1, floatingDuration, Float, Ease.Linear);
        if (await _activeTweener.Ended)
            Close();
    }

    /// <summary>It rises at once, and only fades in the second half of its time, so that it can be read.</summary>
    void Float(float progress)
    {
        _floatingBlock.Rect.Position = new(0, Height * Math.Clamp(Ease.OutBack.At(progress), 0, 1));
        _floatingGroup.Alpha = 1 - Math.Clamp(2 * progress - 1, 0, 1);
    }
}
