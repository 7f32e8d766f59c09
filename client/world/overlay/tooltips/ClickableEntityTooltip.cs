namespace Corvane.Gui.World;

/// <summary>A click on it is a tap on its entity.</summary>
public abstract class ClickableEntityTooltip : EntityTooltip, IPointerClick
{
    public virtual void OnPointerClick(PointerEvent e)
    {
        if (AnimationComplete)
            entityBehaviour.Alive()?.Tap();
    }
}
