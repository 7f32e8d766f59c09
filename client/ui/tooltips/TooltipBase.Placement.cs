namespace Corvane.Gui;

// Places the tooltip beside its target, and lets its tail point at the target.
public abstract partial class TooltipBase
{
    /// <summary>The length of the tail, and the distance between the tail and the target.</summary>
    const float Tail = 26, Distance = 6;

    /// <summary>The minimum distance from the edges of the parent.</summary>
    const float Margin = 18;

    public TooltipPosition position { get; init; }

    /// <summary>Where the tail begins, as a fraction of the tooltip's size. Only needed if <see cref="UpdateTooltipPosition"/> is overridden.</summary>
    public Vector2 TailFrom { init => Bubble.TailFrom = value; }

    /// <summary>An offset from the calculated position, in UI units.</summary>
    public Vector2 offset { get; init; }

    /// <summary>Whether the tooltip is kept inside its parent.</summary>
    public bool useClamp { get; init; } = true;

    void MoveNextTo(UIRect target)
    {
        if (position is TooltipPosition.Fixed or TooltipPosition.NoMove)
        {
            Bubble.TailLength = 0;
            if (position == TooltipPosition.Fixed)
                Object.Position = new(Rect.Position + offset, Object.Position.Z);
            return;
        }
        var parent = Object.Parent!.Rect;
        var area = target.In(parent);
        var side = GetSide(isTargetOnTheRight: area.Center.X > parent.Local.Center.X);
        // The pivot is the middle of the edge that faces the target.
        Rect.Pivot = (Vector2.One - side) / 2;
        // The size depends on the content, which may have just been set.
        Rect.LayoutNow();
        var point = area.Center + side * (area.Size / 2 + new Vector2(Tail + Distance)) + offset;
        var shift = useClamp ? GetShiftInto(parent.Local.Grow(-Margin), Rect.Local.Shift(point)) : default;
        Object.Position = new(point + shift, Object.Position.Z);
        PointTail(side, shift);
    }

    /// <summary>Returns the direction from the target to the tooltip: (0, 1) if the tooltip is above the target, (0, 0) if it is in front of it.</summary>
    Vector2 GetSide(bool isTargetOnTheRight) => position switch
    {
        TooltipPosition.Left => -Vector2.UnitX,
        TooltipPosition.Right => Vector2.UnitX,
        TooltipPosition.LeftOrRight => isTargetOnTheRight ? -Vector2.UnitX : Vector2.UnitX,
        TooltipPosition.Bottom => -Vector2.UnitY,
        TooltipPosition.Center => Vector2.Zero,
        _ => Vector2.UnitY,
    };

    /// <summary>Lets the tail begin opposite the centre of the target, even if the tooltip was shifted, but not in a corner.</summary>
    void PointTail(Vector2 side, Vector2 shift)
    {
        var start = Vector2.Clamp(Rect.Pivot - shift / Vector2.Max(Rect.Local.Size, Vector2.One), new(.12f), new(.88f));
        Bubble.TailFrom = side.X == 0 ? Rect.Pivot with { X = start.X } : Rect.Pivot with { Y = start.Y };
        Bubble.TailLength = side == Vector2.Zero ? 0 : Tail;
    }

    /// <summary>Returns the shortest move that brings a tooltip into the available room.</summary>
    static Vector2 GetShiftInto(RectF room, RectF tooltip) =>
        new(GetShift(tooltip.X, tooltip.Right, room.X, room.Right), GetShift(tooltip.Y, tooltip.Top, room.Y, room.Top));

    static float GetShift(float min, float max, float roomMin, float roomMax) =>
        max > roomMax ? roomMax - max : min < roomMin ? roomMin - min : 0;
}
