/*
 * Turns its object a little in each update, in proportion to the elapsed time.
 */
namespace Corvane.World;

/// <summary>Rotates its object continuously.</summary>
public sealed class RotateTransform : Component, IUpdate
{
    public enum AxisOfRotation
    {
        X = 0,
        Y = 1,
        Z = 2,
    }

    /// <summary>The speed in degrees per second.</summary>
    public float RotationSpeed { get; init; }

    public AxisOfRotation RotationAxis { get; init; }

    void IUpdate.Update()
    {
        var axis = RotationAxis switch { AxisOfRotation.X => Vector3.UnitX, AxisOfRotation.Y => Vector3.UnitY, _ => Vector3.UnitZ };
        // At 90 degrees per second, a 0.02 second frame adds 1.8 degrees. Multiplying on the right
        // turns around the object's own axis; normalizing stops rounding errors from building up.
        Object.Rotation = Quaternion.Normalize(Object.Rotation * Quaternion.CreateFromAxisAngle(axis, RotationSpeed * App.Clock.Delta * MathF.PI / 180));
    }
}
