namespace Corvane;

/// <summary>A record whose components are the nodes of a directed graph.</summary>
public abstract class GraphContainer<T> : GameItemContainer<T> where T : NodeComponent<T>
{
    public T[] Nodes => elements;

    public override void Init()
    {
        base.Init();
        foreach (var node in elements)
            node.Init();
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        // "шаг" means "step". The game's designers read these messages in Russian.
        foreach (var node in elements)
            if (!node.Validate(out string? error))
                result.LogError($"{error} (шаг <b>{node.fileId}</b>)", Validation.Flags.Default);
    }

    /// <summary>Returns a node and all of its descendants, the nearest first. Without a node, returns the whole graph, parents before their children.</summary>
    /// <remarks>
    /// Ignores nodes of other types than <typeparamref name="TNode"/>, also as parents. The traversal of the whole graph begins with all roots, and never
    /// reaches nodes in a cycle or below one.
    /// </remarks>
    /// <param name="start">The first node, or null for the whole graph.</param>
    public IEnumerable<TNode> TraverseNodes<TNode>(TNode? start = null) where TNode : T => start is null
        ? Traverse(Nodes.OfType<TNode>().Where(node => node.IsRoot), parentsFirst: true)
        : Traverse([start], parentsFirst: false);

    /// <summary>Returns the given nodes, then their children, then the children's children, and so on.</summary>
    /// <param name="first">The nodes with which to begin.</param>
    /// <param name="parentsFirst">Whether a node must wait until all of its parents were found. A later parent then finds it again.</param>
    static IEnumerable<TNode> Traverse<TNode>(IEnumerable<TNode> first, bool parentsFirst) where TNode : T
    {
        var queue = new Queue<TNode>(first);
        var found = new HashSet<T>(queue);
        while (queue.TryDequeue(out var node))
        {
            yield return node;
            foreach (var child in node.Childs.OfType<TNode>())
            {
                bool mustWait = parentsFirst && !child.Parents.OfType<TNode>().All(found.Contains);
                if (!mustWait && found.Add(child))
                    queue.Enqueue(child);
            }
        }
    }
}
