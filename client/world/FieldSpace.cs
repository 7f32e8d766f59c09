namespace Corvane.World;

/// <summary>Converts between farm cells and the world. A cell is one world unit wide. On screen, x runs to the lower right and y to the lower left.</summary>
public static class FieldSpace
{
    /// <summary>Directions on the ground, with length 1: to the right on the screen, and towards the player.</summary>
    public static readonly Vector3 Right = Vector3.Normalize(ToWorld(new(1, -1))), Near = Vector3.Normalize(ToWorld(new(1, 1)));

    public static Vector3 ToWorld(Vector2 field) => new(field.X, 0, -field.Y);

    /// <summary>Converts a position whose x and z are cells, and whose y is the height in world units.</summary>
    public static Vector3 ToWorldWithHeight(Vector3 cell) => ToWorld(new(cell.X, cell.Z)) with { Y = cell.Y };

    public static Vector2 FromWorld(Vector3 world) => new(world.X, -world.Z);
}
