/*
 * Tints a mesh in two passes: the first finds its extent along one axis, the second multiplies
 * each vertex colour by the gradient.
 */
namespace Corvane.Gui;

/// <summary>Colours the graphic on the same object with a gradient.</summary>
public sealed class GradientGraphic(Gradient gradient, GradientGraphic.Direction direction = GradientGraphic.Direction.Vertical) : UIComponent, IMeshModifier
{
    public enum Direction
    {
        Horizontal,

        Vertical,
    }

    public void Modify(UIMesh mesh)
    {
        float GetCoordinate(Vector2 point) => direction == Direction.Horizontal ? point.X : point.Y;

        float min = float.MaxValue, max = float.MinValue;
        foreach (var vertex in mesh.Vertices)
        {
            min = MathF.Min(min, GetCoordinate(vertex.Position));
            max = MathF.Max(max, GetCoordinate(vertex.Position));
        }
        // No vertices (min stays above max) or no extent, which would divide by zero.
        if (min >= max)
            return;
        // By reference, to change the mesh itself. From -20 to 60, a vertex at 0 takes the
        // gradient at 0.25.
        foreach (ref var vertex in mesh.Vertices)
            vertex.Color *= gradient.At((GetCoordinate(vertex.Position) - min) / (max - min));
    }
}
