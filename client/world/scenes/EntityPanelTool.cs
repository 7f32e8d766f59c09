using Corvane.Gui;

namespace Corvane.World;

/// <summary>Handles presses on the world while a panel describes an entity. Drags move the camera, and a click closes the panel.</summary>
public sealed class EntityPanelTool(EntityBehaviour entity, UIScreen panel) : IWorldTool, IGestureControl
{
    IDefaultTapHandler? _met;

    EntityBehaviour? IWorldTool.Subject => entity;

    /// <summary>Starts the tool and marks the entity with a white outline. Call it when the panel is the top screen.</summary>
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

    Task<bool> IWorldTool.TryEnd() => panel.CloseForOutsideClick();

    void IGestureControl.StartGestureControl(Vector2 point) => _met = entity.Scene?.RaycastTap(point);

    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (touchUp)
            entity.Scene?.TapBesideSubject(_met);
    }
}
