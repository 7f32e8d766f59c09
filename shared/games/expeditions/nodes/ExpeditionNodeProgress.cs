namespace Corvane;

/// <summary>A goal that has begun and isn't completed. Its configuration names the class.</summary>
[SharedSerializable, InitializeType]
public class ExpeditionNodeProgress
{
    static ExpeditionNodeProgress() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<ExpeditionNodeProgress, ExpeditionNode>(nameof(data), node => node?.ProgressType));

    public int progress { get; internal set; }

    /// <summary>So many of the things that it yields are used up.</summary>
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

    /// <param name="completed">Whether the goal is reached now. A kind may say no, or refuse the request.</param>
    public virtual void Complete(ref bool completed) => completed = true;
}

public abstract class ExpeditionNodeProgress<TNode> : ExpeditionNodeProgress where TNode : ExpeditionNode
{
    public new TNode Data => (TNode)data;

    public override void Complete(ref bool completed)
    {
    }
}

/// <summary>How far the player has come with a goal. Later states have higher numbers.</summary>
[Flags]
public enum NodeState : byte
{
    NotStarted = 1,
    InProgress = 2,
    Completed = 4,

    /// <summary>Its expedition is over.</summary>
    Closed = 8,
}
