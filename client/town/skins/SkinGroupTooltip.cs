using Corvane.Kit;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>A sign at a part of the building while the <see cref="SkinScreen"/> is open. A click selects the part.</summary>
public sealed class SkinGroupTooltip : UIComponent, ILateUpdate
{
    readonly Func<Vector3> _pivot;
    readonly UIRect _screen;

    /// <param name="group">The index of the skin group to which the building's part belongs.</param>
    /// <param name="pivot">Returns the position in the world to which the sign points. Called in each frame, because the part can move.</param>
    /// <param name="screen">The rectangle that contains the sign.</param>
    /// <param name="clicked">Called when the player clicks the sign.</param>
    public SkinGroupTooltip(int group, Func<Vector3> pivot, UIRect screen, Action clicked)
    {
        (GroupIndex, _pivot, _screen) = (group, pivot, screen);
        Rect.Pivot = new(.5f, 0);
        var pin = new Pin("brush") { Clicked = clicked };
        pin.Show(Pin.State.Ready);
        Children = [pin];
    }

    public int GroupIndex { get; }

    public void LateUpdate()
    {
        if (_screen.FromScreen(WorldController.Instance!.WorldToScreenPos(_pivot()), out var position))
            Rect.Position = position;
    }
}
