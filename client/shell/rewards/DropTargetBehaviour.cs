namespace Corvane.Gui.Shell;

/// <summary>Makes any object of a screen a target to which rewards can fly.</summary>
public sealed class DropTargetBehaviour : UIComponent, IDropTarget
{
    public void EndFly(ItemStack stack) => DropSystem.GetPunchTween(Object);

    public Vector2 GetFlyDestination() => Rect.ScreenAt(.5f, .5f);
}
