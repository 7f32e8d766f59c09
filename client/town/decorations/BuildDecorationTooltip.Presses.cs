using Corvane.World;

namespace Corvane.Gui.Town;

// While the tooltip is open, it receives all presses on the world. Drags move the camera. A click leads to TryEnd, which closes the tooltip.
// If another object was clicked, that object then reacts, too.
public sealed partial class BuildDecorationTooltip : IWorldTool, IGestureControl
{
    /// <summary>The object under the pointer when the press began, since the view may move during the press. Null for the ground.</summary>
    IDefaultTapHandler? _pressed;

    EntityBehaviour? IWorldTool.Subject => _decor;

    IGestureControl? IWorldTool.Tap(Vector2 point) => this;

    void IGestureControl.StartGestureControl(Vector2 point) => _pressed = _decor.Scene?.RaycastTap(point);

    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (touchUp)
            _decor.Scene?.TapBesidePanel(_pressed);
    }

    Task<bool> IWorldTool.TryEnd()
    {
        Close();
        return Task.FromResult(true);
    }

    /// <summary>Called when the tooltip is no longer the scene's tool, for example because another one has replaced it.</summary>
    void IWorldTool.StopTool() => Close();
}
