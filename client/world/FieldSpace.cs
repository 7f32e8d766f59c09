namespace Corvane.World;

/// <summary>Converts between positions in farm cells and positions in the world. A cell is one world unit wide.</summary>
/// <remarks>On the screen, the x axis of the cells runs to the lower right, and their y axis, which is -z in the world, to the lower left.</remarks>
public static class FieldSpace
{
    /// <summary>The direction on the ground that is to the right on the screen, with length 1.</summary>
    public static readonly Vector3 Right = Vector3.Normalize(ToWorld(new(1, -1)));

    /// <summary>The direction on the ground towards the camera, with length 1.</summary>
    public static readonly Vector3 Near = Vector3.Normalize(ToWorld(new(1, 1)));

    public static Vector3 ToWorld(Vector2 cell) => new(cell.X, 0, -cell.Y);

    /// <summary>Converts a position from the game data, in which x and z are cells, and y is the height in world units.</summary>
    public static Vector3 ToWorldWithHeight(Vector3 cell) => ToWorld(new(cell.X, cell.Z)) with { Y = cell.Y };

    public static Vector2 FromWorld(Vector3 world) => new(world.X, -world.Z);
}
