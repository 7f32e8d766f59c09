namespace Corvane.World;

/// <summary>Something that holds a curve: for each corner the control point before it, the corner, and the one after it.</summary>
public interface IBezierEditor
{
    Vector3[] Points { get; set; }

    Component Obj { get; }

    Matrix4x4 LocalToWorldMatrix { get; }

    /// <summary>The last corner leads to the first.</summary>
    bool IsLoop { get; }
}
