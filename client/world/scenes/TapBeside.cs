using Corvane.Gui;

namespace Corvane.World;

/// <summary>
/// While a panel is about something of the world, the rest can be moved and looked at, too, but does nothing. A tap closes
/// the panel, and goes on to what it met.
/// </summary>
/// <param name="entity">What is looked at.</param>
/// <param name="panel">Where.</param>
public sealed class TapBeside(EntityBehaviour entity, UIScreen panel) : IWorldTool, IGestureControl
{
    IDefaultTapHandler? _met;

    bool IGestureControl.stopOnDrag => true;

    EntityBehaviour? IWorldTool.Subject => entity;

    /// <summary>The panel is on top. A white line shows what it is about.</summary>
    public static TapBeside Start(EntityBehaviour entity, UIScreen panel)
    {
        var tool = new TapBeside(entity, panel);
        entity.SetOutline(true);
        entity.Scene?.StartWorldTool(tool);
        return tool;
    }

    public void Stop()
    {
        entity.SetOutline(false);
        entity.Scene?.StopWorldTool(this);
    }

    void IWorldTool.StopTool() { }

    IGestureControl? IWorldTool.Tap(Vector2 point) => this;

    Task<bool> IWorldTool.GiveWay() => panel.GiveWay();

    void IGestureControl.StartGestureControl(Vector2 point) => _met = entity.Scene?.RaycastTap(point);

    bool IGestureControl.UpdateGestureControl(Vector2 point, float seconds) => true;

    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (touchUp)
            entity.Scene?.TapBeside(_met);
    }
}
