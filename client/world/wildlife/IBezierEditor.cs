namespace Corvane.World;

/// <summary>Lets tools that edit scenes show and change the curve of a component. The game itself has no such tool.</summary>
public interface IBezierEditor
{
    /// <summary>The curve in the component's own space: for each corner, the control point before it, the corner, and the control point after it.</summary>
    /// <remarks>The first and the last corner have both control points, too, even if the curve isn't closed.</remarks>
    Vector3[] Points { get; set; }

    /// <summary>Whether the curve leads from the last corner back to the first.</summary>
    bool IsLoop { get; }

    /// <summary>The component to which the curve belongs.</summary>
    Component Obj => (Component)this;

    Matrix4x4 LocalToWorldMatrix => Obj.Object.LocalToWorld;
}
