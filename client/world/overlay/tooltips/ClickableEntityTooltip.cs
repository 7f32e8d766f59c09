using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>A click on it is a tap on its entity. While a tool is in use it lets the presses through to the world.</summary>
public abstract class ClickableEntityTooltip : EntityTooltip, IPointerClick, IPointerFilter
{
    public virtual void OnPointerClick(PointerEvent e) => entityBehaviour.Alive()?.Tap();

    public bool Accepts(Vector2 screenPoint) => WorldController.Instance?.CurrentScene is not { WorldToolActive: true };
}
