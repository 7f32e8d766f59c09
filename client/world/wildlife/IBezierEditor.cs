namespace Corvane.World;

/// <summary>A component with an editable curve. <see cref="Points"/> has three entries for each corner: control point, corner, control point.</summary>
public interface IBezierEditor
{
    Vector3[] Points { get; set; }

    Component Obj => (Component)this;

    Matrix4x4 LocalToWorldMatrix => Obj.Object.LocalToWorld;

    /// <summary>Whether the curve leads from the last corner back to the first.</summary>
    bool IsLoop { get; }
}
