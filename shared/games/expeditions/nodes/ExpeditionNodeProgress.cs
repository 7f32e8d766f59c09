namespace Corvane;

/// <summary>The progress of an expedition goal that has begun. <see cref="ExpeditionNode.ProgressType"/> selects the class.</summary>
[SharedSerializable, InitializeType]
public class ExpeditionNodeProgress
{
    static ExpeditionNodeProgress() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<ExpeditionNodeProgress, ExpeditionNode>(nameof(data), node => node?.ProgressType));

    public int progress { get; internal set; }

    /// <summary>How many of the items that this goal yields were already used for other goals.</summary>
    public int consumed { get; internal set; }

    public ExpeditionNode data { get; internal set; } = null!;

    public Timestamp startTime { get; internal set; }

    public ExpeditionNode Data => data;

    public static ExpeditionNodeProgress Create(ExpeditionNode node)
    {
        var progress = (ExpeditionNodeProgress)Activator.CreateInstance(node.ProgressType)!;
        progress.data = node;
        progress.startTime = Timestamp.Now;
        return progress;
    }

    public virtual int GetProgress() => progress;

    /// <summary>Decides whether the goal is completed. Quests also give their rewards here.</summary>
    /// <param name="completed">The caller passes true. Set it to false if the goal must stay in progress.</param>
    public virtual void Complete(ref bool completed) => completed = true;
}

public abstract class ExpeditionNodeProgress<TNode> : ExpeditionNodeProgress where TNode : ExpeditionNode
{
    public new TNode Data => (TNode)data;

    public override void Complete(ref bool completed)
    {
    }
}

/// <summary>The state of a goal. Later states have higher values.</summary>
[Flags]
public enum NodeState : byte
{
    /// <summary>No request has started the goal. The player may already be able to work on it, for example at a construction site.</summary>
    NotStarted = 1,

    InProgress = 2,
    Completed = 4,

    /// <summary>The expedition to which the goal belongs has ended.</summary>
    Closed = 8,
}
