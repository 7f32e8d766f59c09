namespace Corvane.World;

/// <summary>A component with an editable curve. <see cref="Points"/> has three entries for each corner: control point, corner, control point.</summary>
public interface IBezierEditor
{
    Vector3[] Points { get; set; }

    Component Obj { get; }

    Matrix4x4 LocalToWorldMatrix { get; }

    /// <summary>Whether the curve leads from the last corner back to the first.</summary>
    bool IsLoop { get; }
}
