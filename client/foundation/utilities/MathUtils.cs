namespace Corvane;

public static class MathUtils
{
    /// <summary>From cells of the farm to the world. On the screen x runs to the lower right and y to the lower left.</summary>
    public static Vector3 FieldToWorldPos(Vector2 field) => new(field.X, 0, -field.Y);

    public static Vector2 WorldToFieldPos(Vector3 world) => new(world.X, -world.Z);
}
