namespace Corvane.Gui.World;

/// <summary>A tooltip that passes clicks on to its entity.</summary>
public abstract class ClickableEntityTooltip : EntityTooltip, IPointerClick
{
    public virtual void OnPointerClick(PointerEvent e)
    {
        if (AnimationComplete)
            entityBehaviour.Alive()?.Tap();
    }
}
