using Corvane.Kit;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>Over a part of a building that has looks of its own. A click opens them.</summary>
public sealed class SkinGroupTooltip : UIComponent, ILateUpdate
{
    readonly Func<Vector3> _pivot;
    readonly UIRect _screen;

    /// <param name="group">That it stands for.</param>
    /// <param name="pivot">Where it points, in the world. Ships move.</param>
    /// <param name="screen">Where it lies.</param>
    /// <param name="clicked">Chooses the part.</param>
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
        if (_screen.FromScreen(WorldController.Instance!.WorldToScreenPos(_pivot()), out var place))
            Rect.Position = place;
    }
}
