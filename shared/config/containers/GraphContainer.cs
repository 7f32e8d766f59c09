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
        foreach (var node in elements)
            if (!node.Validate(out string? error))
                result.LogError($"{error} (шаг <b>{node.fileId}</b>)", Validation.Flags.Default);
    }

    /// <summary>Returns a node and all of its descendants, or all nodes of the graph.</summary>
    /// <param name="start">
    /// The first node; its descendants follow, the nearest first. If null, starts with all roots, and returns each node after
    /// all of its parents. Nodes that can't be reached in this way are left out, such as those in a cycle.
    /// </param>
    public IEnumerable<TNode> TraverseNodes<TNode>(TNode? start = null) where TNode : T
    {
        var visited = new HashSet<T>();
        var queue = new Queue<TNode>();
        foreach (var first in start is null ? Nodes.OfType<TNode>().Where(node => node.IsRoot) : [start])
        {
            visited.Add(first);
            queue.Enqueue(first);
            yield return first;
        }
        while (queue.TryDequeue(out var node))
        {
            foreach (var child in node.Childs.OfType<TNode>())
            {
                if (visited.Contains(child))
                    continue;
                if (start is null && !child.Parents.OfType<TNode>().All(visited.Contains))
                    continue;
                visited.Add(child);
                queue.Enqueue(child);
                yield return child;
            }
        }
    }
}
