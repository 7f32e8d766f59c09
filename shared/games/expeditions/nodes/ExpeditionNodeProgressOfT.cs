namespace Corvane;

/// <summary>The base class of progress that belongs to one kind of goal.</summary>
public abstract class ExpeditionNodeProgress<TNode> : ExpeditionNodeProgress where TNode : ExpeditionNode
{
    public new TNode Data => (TNode)data;

    /// <summary>Completes the goal, because it leaves the caller's true unchanged. Override this method if the goal has a condition or gives rewards.</summary>
    public override void Complete(ref bool completed)
    {
    }
}
