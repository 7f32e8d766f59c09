using Corvane.Kit;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>Over a part of a building that has looks of its own. A click opens them.</summary>
public sealed class SkinGroupTooltip : UIComponent, ILateUpdate
{
    readonly SkinGroupView _part;
    readonly UIRect _screen;

    /// <param name="part">It may move, as ships do.</param>
    /// <param name="screen">Where it lies.</param>
    /// <param name="clicked">Chooses the part.</param>
    public SkinGroupTooltip(SkinGroupView part, UIRect screen, Action clicked)
    {
        (_part, _screen) = (part, screen);
        GroupIndex = part.GroupIndex;
        Rect.Pivot = new(.5f, 0);
        Children = [new Pin("brush") { Clicked = clicked }];
    }

    public int GroupIndex { get; }

    public void LateUpdate()
    {
        if (!_part.IsDestroyed && _screen.FromScreen(WorldController.Instance!.WorldToScreenPos(_part.Object.WorldPosition + Vector3.UnitY), out var place))
            Rect.Position = place;
    }
}
