namespace Corvane;

/// <summary>The base class of progress that belongs to one kind of goal.</summary>
public abstract class ExpeditionNodeProgress<TNode> : ExpeditionNodeProgress where TNode : ExpeditionNode
{
    public new TNode Data => (TNode)data;

    /// <summary>Leaves <paramref name="completed"/> as the caller has set it, to true. Each kind of goal overrides this with a rule of its own.</summary>
    public override void Complete(ref bool completed)
    {
    }
}
