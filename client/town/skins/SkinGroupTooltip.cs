using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>A sign at a part of the building while the <see cref="SkinScreen"/> is open. A click selects the part.</summary>
public sealed class SkinGroupTooltip : UIComponent, ILateUpdate
{
    readonly Func<Vector3> _pivot;
    readonly UIRect _screen;

    /// <summary>Creates a sign for a part of the building. Because the part can move, its position in the world is read in each frame.</summary>
    public SkinGroupTooltip(int group, Func<Vector3> pivot, UIRect screen, Action clicked)
    {
        GroupIndex = group;
        _pivot = pivot;
        _screen = screen;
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
