using System.Drawing;
using System.Numerics;

namespace Corvane;

/// <summary>A step of a graph: it names the steps that must come before it.</summary>
public abstract class NodeComponent : GameItemComponent
{
    /// <summary>Stands for a missing value where the graph editor describes a node.</summary>
    public const string EMPTY_MARK = "<color=red>?</color>";

    public static readonly Vector2 defaultSize = new(160, 40);

    /// <summary>Where the graph editor draws it.</summary>
    public Vector2Int editorPos;

    public NodeComponent[] parents = [];

    /// <summary>The nodes that name this one as a parent; filled when the container starts up.</summary>
    readonly OrderedHashSet<NodeComponent> childs = new();

    public virtual bool IsRoot => parents.Length == 0;

    /// <summary>By number.</summary>
    public IEnumerable<NodeComponent> Childs => childs.OrderBy(child => child.fileId);

    // How the graph editor draws the node.
    public virtual Vector2 editorSize => defaultSize;
    public virtual string? editorDescription => null;
    public RectangleF editorRect => new(editorPos.x, editorPos.y, editorSize.X, editorSize.Y);
    public virtual RectangleF labelRect => editorRect;
    public virtual TextAnchor labelAlignment => TextAnchor.MiddleCenter;

    /// <summary>Tells the parents about this child.</summary>
    public void Init()
    {
        foreach (var parent in parents)
            parent.childs.Add(this);
    }

    /// <summary>The node's own data is complete.</summary>
    public virtual bool Validate(out string? error)
    {
        error = null;
        return true;
    }

    /// <summary>For <see cref="Validate"/>.</summary>
    protected static bool Fail(string message, out string? error)
    {
        error = message;
        return false;
    }
}

/// <summary>A step of a graph whose steps are all of one class.</summary>
public abstract class NodeComponent<T> : NodeComponent where T : NodeComponent<T>
{
    public IEnumerable<T> Parents => parents.Cast<T>();

    public new IEnumerable<T> Childs => base.Childs.Cast<T>();

    public new GraphContainer<T>? owner => (GraphContainer<T>?)base.owner;
}
