using System.Drawing;
using System.Numerics;

namespace Corvane;

/// <summary>A node of a directed graph. It refers to its parent nodes.</summary>
public abstract class NodeComponent : GameItemComponent
{
    /// <summary>The text that replaces a missing value in a node's description.</summary>
    public const string EMPTY_MARK = "<color=red>?</color>";

    public static readonly Vector2 defaultSize = new(160, 40);

    /// <summary>The node's position in the designers' graph editor.</summary>
    public Vector2Int editorPos;

    public NodeComponent[] parents = [];

    /// <summary>The nodes that have this one as a parent. Filled when the graph is initialized.</summary>
    readonly OrderedHashSet<NodeComponent> childs = new();

    public virtual bool IsRoot => parents.Length == 0;

    /// <summary>The nodes that have this one as a parent, ordered by <see cref="GameItemComponent.fileId"/>.</summary>
    public IEnumerable<NodeComponent> Childs => childs.OrderBy(child => child.fileId);

    // The size, description and label of the node in the designers' graph editor.
    public virtual Vector2 editorSize => defaultSize;
    public virtual string? editorDescription => null;
    public RectangleF editorRect => new(editorPos.x, editorPos.y, editorSize.X, editorSize.Y);
    public virtual RectangleF labelRect => editorRect;
    public virtual TextAnchor labelAlignment => TextAnchor.MiddleCenter;

    /// <summary>Adds this node to the list of children in each of its parents.</summary>
    public void Init()
    {
        foreach (var parent in parents)
            parent.childs.Add(this);
    }

    /// <summary>Whether the node's data is complete. If not, <paramref name="error"/> says what is wrong.</summary>
    public virtual bool Validate(out string? error)
    {
        error = null;
        return true;
    }

    /// <summary>Sets the error message and returns false, for use in <see cref="Validate"/>.</summary>
    protected static bool Fail(string message, out string? error)
    {
        error = message;
        return false;
    }
}

/// <summary>A node of a graph in which all nodes are of type <typeparamref name="T"/>.</summary>
public abstract class NodeComponent<T> : NodeComponent where T : NodeComponent<T>
{
    public IEnumerable<T> Parents => parents.Cast<T>();

    public new IEnumerable<T> Childs => base.Childs.Cast<T>();

    public new GraphContainer<T>? owner => (GraphContainer<T>?)base.owner;
}
