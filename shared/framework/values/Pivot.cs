using System.Numerics;

namespace Corvane;

/// <summary>The point of an object at which a tutorial's arrow points, and the direction from which it points there.</summary>
/// <remarks>
/// For example, the arrow of <see cref="middleLeft"/> is to the left of a button and points right. Tutorials, scenarios and tips also use pivots without
/// arrows, to choose where a character stands or on which side of the screen a speaker appears.
/// </remarks>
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

    /// <summary>The position of an object in the world. For a part of the UI, the same point as <see cref="bottomLeft"/>.</summary>
    public static readonly Pivot position = new(0, 0, 0, Type.Position);

    /// <summary>The pivots at the centre, the corners and the middles of the edges, by type.</summary>
    public static readonly IReadOnlyDictionary<Type, Pivot> pivotByType = new Pivot[]
    {
        center, middleTop, middleBottom, middleLeft, middleRight, topLeft, topRight, bottomLeft, bottomRight,
    }.ToDictionary(pivot => pivot.type);

    /// <summary>The horizontal position, as a fraction of the object's width: 0 is the left edge, 1 the right edge.</summary>
    public float x = x;

    /// <summary>The vertical position, as a fraction of the object's height: 0 is the lower edge, 1 the upper edge.</summary>
    public float y = y;

    /// <summary>The rotation of the arrow around its tip, counterclockwise in degrees. At 0, the arrow is above the point and points down.</summary>
    public float angle = angle;

    /// <summary>The pivot's name. Tutorials recognise <see cref="position"/> by it, because the coordinates alone would mean a corner.</summary>
    public Type type = type;

    public Pivot(float x, float y, float angle) : this(x, y, angle, Type.Custom)
    {
    }

    /// <summary>The same as <see cref="type"/>. Not used at present.</summary>
    public readonly Type PivotType => type;

    /// <summary>Moves a pivot by a fraction of the object's size. The result has the type <see cref="Type.Custom"/>.</summary>
    public static Pivot operator +(Pivot pivot, Vector2 offset) => new(pivot.x + offset.X, pivot.y + offset.Y, pivot.angle);

    public static Pivot operator -(Pivot pivot, Vector2 offset) => pivot + -offset;

    public enum Type
    {
        /// <summary>Any point that isn't one of the named pivots.</summary>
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
