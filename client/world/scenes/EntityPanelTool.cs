using Corvane.Gui;

namespace Corvane.World;

/// <summary>Handles presses on the world while a panel describes an entity. Drags move the camera, and a click closes the panel.</summary>
/// <remarks>Create it with <see cref="Start"/>.</remarks>
public sealed class EntityPanelTool(EntityBehaviour entity, UIScreen panel) : IWorldTool
{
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

    IGestureControl? IWorldTool.Tap(Vector2 point) => new PanelTapHandler(entity);

    Task<bool> IWorldTool.TryEnd() => panel.CloseForOutsideClick();
}
