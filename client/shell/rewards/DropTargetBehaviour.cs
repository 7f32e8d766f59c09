namespace Corvane.Gui.Shell;

/// <summary>Lets rewards fly to any object of a screen.</summary>
public sealed class DropTargetBehaviour : UIComponent, IDropTarget
{
    public void EndFly(ItemStack stack) => DropSystem.GetPunchTween(Object);

    public Vector2 GetFlyDestination() => Rect.ScreenAt(.5f, .5f);
}
