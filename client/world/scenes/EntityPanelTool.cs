using Corvane.Gui;

namespace Corvane.World;

/// <summary>Handles presses on the world while a panel describes an entity. Drags move the camera, and a click closes the panel.</summary>
/// <remarks>Create it with <see cref="Start"/>.</remarks>
public sealed class EntityPanelTool(EntityBehaviour entity, UIScreen panel) : IWorldTool, IGestureControl
{
    /// <summary>The object under the pointer when the press began, since the view may move during the press. Null for the ground.</summary>
    IDefaultTapHandler? _pressed;

    EntityBehaviour? IWorldTool.Subject => entity;

    /// <summary>Outlines the entity and receives all presses on the world, until <see cref="Stop"/>. The panel must be the top screen.</summary>
    public static EntityPanelTool Start(EntityBehaviour entity, UIScreen panel)
    {
        var tool = new EntityPanelTool(entity, panel);
        entity.SetOutline(true);
        entity.Scene?.StartWorldTool(tool);
        return tool;
    }

    public void Stop()
    {
        entity.SetOutline(false);
        entity.Scene?.StopWorldTool(this);
    }

    IGestureControl? IWorldTool.Tap(Vector2 point) => this;

    void IGestureControl.StartGestureControl(Vector2 point) => _pressed = entity.Scene?.RaycastTap(point);

    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        // A click on the ground or on another object leads to TryEnd. The other object then reacts to the click, too.
        if (touchUp)
            entity.Scene?.TapBesidePanel(_pressed);
    }

    Task<bool> IWorldTool.TryEnd() => panel.CloseForOutsideClick();
}
