namespace Corvane.Tests;

public class GraphTests
{
    sealed class Step : NodeComponent<Step>;

    sealed class Steps : GraphContainer<Step>;

    /// <param name="graph">The nodes of the graph, each with its parents: "3:1,2" is node 3 with the parents 1 and 2.</param>
    /// <param name="start">The node with which the traversal begins, or 0 for all roots.</param>
    /// <param name="order">The nodes in the expected order.</param>
    [Theory]
    [InlineData("1 2 3:1,2", 0, "1 2 3")]
    [InlineData("1 2 3:1,2", 1, "1 3")]
    [InlineData("1 7:1 3:1 5:1", 0, "1 3 5 7")]
    [InlineData("1 2:1 3:2 4:1,3", 0, "1 2 3 4")]
    [InlineData("1 2:1 3:2 4:1,3", 1, "1 2 4 3")]
    [InlineData("1 2:2,1 3:2", 0, "1")] // Node 2 is its own parent, so a traversal from the roots never reaches it.
    [InlineData("1 2:2,1 3:2", 2, "2 3")] // A traversal may still start at such a node.
    [InlineData("2:2", 0, "")]
    public void GraphTraversalReturnsNodesInTheExpectedOrder(string graph, int start, string order)
    {
        var parents = graph.Split(' ')
            .Select(node => node.Split(':'))
            .ToDictionary(node => int.Parse(node[0]), node => node.ElementAtOrDefault(1)?.Split(',').Select(int.Parse) ?? []);
        var steps = parents.Keys.ToDictionary(id => id, id => new Step { fileId = (FileId)id });
        foreach (var (id, step) in steps)
            step.parents = [.. parents[id].Select(parent => steps[parent])];
        var container = new Steps { elements = [.. steps.Values] };
        container.Init();

        Assert.Equal(order, string.Join(' ', container.TraverseNodes(steps.GetValueOrDefault(start)).Select(step => (int)step.fileId)));
    }
}
