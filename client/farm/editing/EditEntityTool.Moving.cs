using Corvane.World;

namespace Corvane.Farm;

// Moves the entity with the pointer, from cell to cell. If the player is already pressing when the tool starts, the entity follows this press at once.
public sealed partial class EditEntityTool
{
    /// <summary>Whether the entity still follows the press during which the tool started.</summary>
    bool _startGesture;

    /// <summary>The point at which the pointer holds the entity, relative to the entity's position, in cells. Only used during a drag.</summary>
    Vector2 _grabbed;

    /// <summary>The centre of the entity, relative to its position, in cells.</summary>
    Vector2 Center => PlayerEntity!.RectInt.ToFloatRect().Size / 2;

    /// <param name="canDrag">Whether the entity follows the current press, if there is one.</param>
    void StartMoving(bool isNew, bool canDrag)
    {
        _startGesture = canDrag && WorldController.Touch != null;
        if (!_startGesture)
        {
            Settle(wasDropped: false);
            return;
        }
        // Calls TryHold, which sets _grabbed. But the pointer has moved while the shop was closing, so it holds a new entity at its centre.
        WorldController.Instance!.SetGestureControl(this);
        if (isNew)
            _grabbed = Center;
    }

    protected override bool TryHold(Vector2 point)
    {
        _grabbed = WorldController.Instance!.ScreenToFieldPos(point) - PlayerEntity!.position;
        return _startGesture || !IsUnderTray(point) && IsOnEntity(point);
    }

    protected override void OnDrag(Vector2 point) => MoveTo(point, _grabbed);

    protected override void OnDrop()
    {
        bool isFirst = _startGesture;
        _startGesture = false;
        // The first drag can come from the shop and end outside the farm. Settle then carries the entity to a free position.
        if (isFirst)
            Settle(wasDropped: true);
        else
            ShowAboveTray();
    }

    protected override void OnTap(Vector2 point) => MoveTo(point, Center);

    /// <summary>Returns whether a point is on the entity's model, on or near its cells, or on an arrow.</summary>
    bool IsOnEntity(Vector2 point)
    {
        var world = WorldController.Instance!;
        var at = world.ScreenToFieldPos(point);
        var cells = PlayerEntity!.RectInt;
        if (cells.ToFloatRect().Grow(.7f).Contains(at) || MoveArrows.HasArrowAt(cells, at))
            return true;
        foreach (var hit in world.CurrentScene!.Raycast(point))
            if (hit.Object.IsBelow(PlayerEntity.Object))
                return true;
        return false;
    }

    /// <summary>Moves the entity from cell to cell, so that its point <paramref name="held"/> is under the pointer.</summary>
    void MoveTo(Vector2 point, Vector2 held)
    {
        var position = MathUtils.Round(WorldController.Instance!.ScreenToFieldPos(point) - held).ToVector2();
        if (position == PlayerEntity!.position)
            return;
        PlayerEntity.position = position;
        CheckFit();
    }
}
