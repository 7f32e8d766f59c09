namespace Corvane;

/// <summary>The farm's cells in the world, a unit each. On the screen x runs to the lower right and y to the lower left.</summary>
public static class FieldSpace
{
    public static Vector3 ToWorld(Vector2 field) => new(field.X, 0, -field.Y);

    public static Vector2 FromWorld(Vector3 world) => new(world.X, -world.Z);
}
