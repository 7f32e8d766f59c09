namespace Corvane.World;

/// <summary>
/// While something of the world is looked at, the rest can be moved and looked at, too, but does nothing. A tap ends it,
/// and goes on to what it met.
/// </summary>
/// <param name="entity">What is looked at.</param>
/// <param name="leave">Ends it. Nothing is tapped when it answers false.</param>
public sealed class TapBeside(EntityBehaviour entity, Func<Task<bool>> leave) : IWorldTool, IGestureControl
{
    bool IGestureControl.stopOnDrag => true;

    void IWorldTool.StopTool() { }

    IGestureControl? IWorldTool.Tap(Vector2 point) => this;

    void IGestureControl.StartGestureControl(Vector2 point) { }

    bool IGestureControl.UpdateGestureControl(Vector2 point, float seconds) => true;

    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (touchUp)
            GoOn(entity.Scene?.RaycastTap(point)).Forget();
    }

    async Task GoOn(IDefaultTapHandler? other)
    {
        if (await leave() && (object?)other != entity)
            other?.Tap();
    }
}
