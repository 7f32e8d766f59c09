namespace Corvane.Gui;

/// <summary>Colours the graphic beside it from one end to the other.</summary>
public sealed class GradientGraphic(Gradient gradient, GradientGraphic.Direction direction = GradientGraphic.Direction.Vertical) : UIComponent, IMeshModifier
{
    public enum Direction
    {
        /// <summary>From the left.</summary>
        Horizontal,

        /// <summary>From the bottom.</summary>
        Vertical,
    }

    public void Modify(UIMesh mesh)
    {
        float Place(Vector2 point) => direction == Direction.Horizontal ? point.X : point.Y;

        float min = float.MaxValue, max = float.MinValue;
        foreach (var vertex in mesh.Vertices)
        {
            min = MathF.Min(min, Place(vertex.Position));
            max = MathF.Max(max, Place(vertex.Position));
        }
        if (min >= max)
            return;
        foreach (ref var vertex in mesh.Vertices)
            vertex.Color *= gradient.At((Place(vertex.Position) - min) / (max - min));
    }
}
