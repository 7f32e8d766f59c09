using System.Numerics;

namespace Corvane;

/// <summary>A point on a target, and the rotation of an arrow that points to it. Used by tutorials, scenarios and tips.</summary>
/// <remarks>The coordinates are fractions of the target's size, from the bottom left.</remarks>
public struct Pivot(float x, float y, float angle, Pivot.Type type)
{
    public static readonly Pivot center = new(.5f, .5f, 0, Type.Center);
    public static readonly Pivot middleTop = new(.5f, 1, 0, Type.MiddleTop);
    public static readonly Pivot middleBottom = new(.5f, 0, 180, Type.MiddleBottom);
    public static readonly Pivot middleLeft = new(0, .5f, 90, Type.MiddleLeft);
    public static readonly Pivot middleRight = new(1, .5f, -90, Type.MiddleRight);
    public static readonly Pivot topLeft = new(0, 1, 45, Type.TopLeft);
    public static readonly Pivot topRight = new(1, 1, -45, Type.TopRight);
    public static readonly Pivot bottomLeft = new(0, 0, 135, Type.BottomLeft);
    public static readonly Pivot bottomRight = new(1, 0, -135, Type.BottomRight);

    /// <summary>The position of a target in the world, or the bottom left corner of a target on a canvas.</summary>
    public static readonly Pivot position = new(0, 0, 0, Type.Position);

    /// <summary>The pivots at the centre, the corners and the middles of the edges, by type.</summary>
    public static readonly IReadOnlyDictionary<Type, Pivot> pivotByType = new Pivot[]
    {
        center, middleTop, middleBottom, middleLeft, middleRight, topLeft, topRight, bottomLeft, bottomRight,
    }.ToDictionary(pivot => pivot.type);

    public float x = x;
    public float y = y;

    /// <summary>The rotation of the arrow, in degrees: 0 if it is above the target, 90 if it is to the left.</summary>
    public float angle = angle;

    public Type type = type;

    public Pivot(float x, float y, float angle) : this(x, y, angle, Type.Custom)
    {
    }

    public readonly Type PivotType => type;

    // A moved pivot has the type Custom.
    public static Pivot operator +(Pivot pivot, Vector2 offset) => new(pivot.x + offset.X, pivot.y + offset.Y, pivot.angle);

    public static Pivot operator -(Pivot pivot, Vector2 offset) => new(pivot.x - offset.X, pivot.y - offset.Y, pivot.angle);

    public enum Type
    {
        Custom = 0,
        Center = 1,
        MiddleTop = 2,
        MiddleBottom = 3,
        MiddleLeft = 4,
        MiddleRight = 5,
        TopLeft = 6,
        TopRight = 7,
        BottomLeft = 8,
        BottomRight = 9,
        Position = 10,
    }
}
