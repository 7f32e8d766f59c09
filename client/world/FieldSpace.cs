namespace Corvane.World;

/// <summary>The farm's cells in the world, a unit each. On the screen x runs to the lower right and y to the lower left.</summary>
public static class FieldSpace
{
    /// <summary>Directions on the ground as the player sees them: to the right, and towards them.</summary>
    public static readonly Vector3 Right = Vector3.Normalize(ToWorld(new(1, -1))), Near = Vector3.Normalize(ToWorld(new(1, 1)));

    public static Vector3 ToWorld(Vector2 field) => new(field.X, 0, -field.Y);

    public static Vector2 FromWorld(Vector3 world) => new(world.X, -world.Z);
}
