/*
 * Turns the choice of a cell into one awaitable call. Place finds a free cell, adds a temporary
 * entity and starts the tool there, then waits for _result, which the two buttons or StopTool
 * complete. Until then the gesture methods turn pointer positions into cells, and Move keeps
 * _corner, the entity's position, its marks and the confirm button in step. However the wait ends,
 * the tool is stopped and the temporary entity destroyed.
 */
using Corvane.Kit;

namespace Corvane;

/// <summary>Lets the player choose where something shall stand: it follows the pointer from cell to cell until it is confirmed.</summary>
public sealed class EditEntityTool : IWorldTool, IGestureControl
{
    readonly PlayerEntityBehaviour _entity;
    readonly PlayerEntityData _data;
    /// <summary>
    /// The chosen cell, or null for a cancelled choice. TrySetResult keeps the first answer, so a
    /// StopTool after a confirmation changes nothing.
    /// </summary>
    readonly TaskCompletionSource<Vector2Int?> _result = new();
    readonly RoundButton _confirm;
    Vector2Int _corner;
    /// <summary>
    /// The way from the entity's position to the point where it was grabbed, in field coordinates;
    /// null while it isn't held. Subtracting it keeps the entity from jumping to the pointer.
    /// </summary>
    Vector2? _grabbed;

    EditEntityTool(PlayerEntityBehaviour entity, PlayerEntityData data, Vector2Int corner)
    {
        (_entity, _data, _corner) = (entity, data, corner);
        _confirm = new RoundButton(Tone.Leaf, "check", 46) { Clicked = () => _result.TrySetResult(_corner) };
        var cancel = new RoundButton(Tone.Berry, "close", 46) { Clicked = () => _result.TrySetResult(null) };
        var buttons = new Panel { With = [new Row { Gap = 26 }], Rect = { Pivot = new(.5f, 0) }, Children = [cancel, _confirm] };
        WorldUIHolder.Add(entity, entity.View!.Bounds.Max.Y + .6f, buttons, buttons);
        // Not MoveTo, which would skip the unchanged cell and leave position, marks and button
        // unset.
        Move(corner);
    }

    bool IGestureControl.StopOnDrag => _grabbed == null;

    static HomeScene Scene => WorldController.Instance!.CurrentScene!;

    /// <returns>The first cell of the chosen place; none when the player changed their mind.</returns>
    public static async Task<Vector2Int?> Place(PlayerEntityData data)
    {
        if (HomeSceneGrid.FindPlace(data, WorldController.Instance!.CameraController.Focus) is not { } free)
            return null;
        var entity = Scene.PlayerMap.Object.AddChild(new PlayerEntityBehaviour());
        await entity.Init(data);
        var tool = new EditEntityTool(entity, data, free);
        Scene.StartWorldTool(tool);
        try
        {
            return await tool._result.Task;
        }
        finally
        {
            Scene.StopWorldTool(tool);
            entity.DestroyObject();
        }
    }

    void IWorldTool.StopTool() => _result.TrySetResult(null);

    IGestureControl IWorldTool.Tap(Vector2 point) => this;

    void IGestureControl.StartGestureControl(Vector2 point)
    {
        var at = WorldController.Instance!.ScreenToFieldPos(point);
        // Grabbed a little beside it, too. Elsewhere a drag moves the camera.
        _grabbed = _entity.Footprint.Grow(.7f).Contains(at) ? at - _entity.Position : null;
    }

    bool IGestureControl.UpdateGestureControl(Vector2 point, float seconds)
    {
        if (_grabbed is { } grabbed)
            MoveTo(WorldController.Instance!.ScreenToFieldPos(point) - grabbed);
        return true;
    }

    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        // With nothing grabbed the offset is zero, so the entity's middle goes to the touched
        // point.
        if (touchUp)
            MoveTo(WorldController.Instance!.ScreenToFieldPos(point) - (_grabbed ?? default));
        _grabbed = null;
    }

    void MoveTo(Vector2 middle)
    {
        // For a size of 2 by 2, a middle of (10.4, 7.2) gives the corner (9.4, 6.2) and so the
        // cell (9, 6).
        var corner = middle - new Vector2(_data.sizeX, _data.sizeY) / 2;
        var cell = new Vector2Int((int)MathF.Round(corner.X), (int)MathF.Round(corner.Y));
        if (cell != _corner)
            Move(cell);
    }

    void Move(Vector2Int corner)
    {
        _corner = corner;
        _entity.Position = new(corner.x + _data.sizeX / 2, corner.y + _data.sizeY / 2);
        bool fits = HomeSceneGrid.CanPlace(_data, corner);
        _confirm.Interactable = fits;
        _entity.View!.SetCanPlace(fits);
    }
}
