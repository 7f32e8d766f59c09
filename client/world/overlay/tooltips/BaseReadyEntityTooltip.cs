using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>A short message, such as the name of a clicked building. It rises above its entity and fades out.</summary>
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

    /// <summary>The time until the message has disappeared, in seconds.</summary>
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

    /// <summary>Sets the tooltip's content for an entity. Called before the tooltip appears.</summary>
    protected abstract void FillEntityData(EntityBehaviour entity);

    /// <summary>Moves the message up, then closes it.</summary>
    async Task Rise()
    {
        // If the message was shown again while it was fading in, it may already be rising.
        _activeTweener?.Kill();
        _activeTweener = this.Animate(0, 1, floatingDuration, Float, Ease.Linear);
        bool hasRisen = await _activeTweener.Ended;
        if (hasRisen)
            Close();
    }

    /// <summary>Sets the state of the animation, from 0 to 1. The message fades out only in the second half, so that it can be read.</summary>
    void Float(float progress)
    {
        _floatingBlock.Rect.Position = new(0, Height * Math.Clamp(Ease.OutBack.At(progress), 0, 1));
        _floatingGroup.Alpha = 1 - Math.Clamp(2 * progress - 1, 0, 1);
    }
}
