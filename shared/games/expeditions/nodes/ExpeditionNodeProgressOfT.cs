namespace Corvane;

/// <summary>The base class for the player's progress towards one kind of goal of an expedition. In code, goals are called nodes.</summary>
/// <typeparam name="TNode">The kind of goal, such as <see cref="ENodeQuest"/>.</typeparam>
public abstract class ExpeditionNodeProgress<TNode> : ExpeditionNodeProgress where TNode : ExpeditionNode
{
    /// <summary>The goal with its exact type, so that subclasses can read its settings. Profiles store it in the untyped <c>data</c>.</summary>
    /// <remarks>The cast is safe, because the goal's <see cref="ExpeditionNode.ProgressType"/> determines the class of its progress.</remarks>
    public new TNode Data => (TNode)data;

    /// <summary>Called before the goal is completed. Subclasses can prevent that if the goal isn't done yet, or give its rewards.</summary>
    /// <param name="completed">Callers pass true. If a subclass changes that to false, the goal stays in progress.</param>
    public override void Complete(ref bool completed)
    {
        // By default, nothing prevents the completion.
    }
}
