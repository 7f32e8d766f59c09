namespace Corvane.World;

/// <summary>A component with a curve that an editor for scenes can show and change. The game itself has no such editor.</summary>
public interface IBezierEditor
{
    /// <summary>The curve in the component's own space: for each corner, the control point before it, the corner, and the control point after it.</summary>
    /// <remarks>The first and the last corner have both control points, too, even if the curve isn't closed.</remarks>
    Vector3[] Points { get; set; }

    /// <summary>The component itself. Only components can implement this interface.</summary>
    Component Obj => (Component)this;

    Matrix4x4 LocalToWorldMatrix => Obj.Object.LocalToWorld;

    /// <summary>Whether the curve leads from the last corner back to the first.</summary>
    bool IsLoop { get; }
}
