namespace Corvane;

/// <summary>The player's progress towards a goal of an expedition that has been started. Goals are also called nodes.</summary>
/// <remarks>
/// Some kinds of goals have a subclass, which stores more or checks whether the goal is done. <see cref="ExpeditionNode.ProgressType"/> selects the class.
/// </remarks>
[SharedSerializable, InitializeType]
public class ExpeditionNodeProgress
{
    // Profiles don't contain the name of the subclass, so the serializer gets it from the goal. If the goal no longer exists, the progress is read as null.
    static ExpeditionNodeProgress() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<ExpeditionNodeProgress, ExpeditionNode>(nameof(data), node => node?.ProgressType));

    /// <summary>The stored form of the progress. Depending on the kind of goal, it is a number of steps or a bit mask, or isn't used.</summary>
    public int progress { get; internal set; }

    /// <summary>How many of the items that this goal yields were already used for other goals.</summary>
    public int consumed { get; internal set; }

    /// <summary>The goal, as profiles store it. <see cref="Data"/> is the same, but has the exact type in subclasses.</summary>
    public ExpeditionNode data { get; internal set; } = null!;

    public Timestamp startTime { get; internal set; }

    public ExpeditionNode Data => data;

    /// <summary>Creates the progress of a goal that starts now. The caller stores it.</summary>
    public static ExpeditionNodeProgress Create(ExpeditionNode node)
    {
        var progress = (ExpeditionNodeProgress)Activator.CreateInstance(node.ProgressType)!;
        progress.data = node;
        progress.startTime = Timestamp.Now;
        return progress;
    }

    /// <summary>Returns the progress as a number. Only for <see cref="ExpeditionNode.GetProgress"/>, which also knows goals that store no progress.</summary>
    public virtual int GetProgress() => progress;

    /// <summary>Decides whether the goal is completed. Quests also give their rewards here.</summary>
    /// <param name="completed">The caller passes true. Set it to false if the goal must stay in progress.</param>
    public virtual void Complete(ref bool completed) => completed = true;
}

/// <summary>The base class of progress that belongs to one kind of goal.</summary>
public abstract class ExpeditionNodeProgress<TNode> : ExpeditionNodeProgress where TNode : ExpeditionNode
{
    public new TNode Data => (TNode)data;

    /// <summary>Completes the goal, because it leaves the caller's true unchanged. Override this method if the goal has a condition or gives rewards.</summary>
    public override void Complete(ref bool completed)
    {
    }
}

/// <summary>The state of a goal. Later states have higher values.</summary>
/// <remarks>A goal has one state at a time. The values are flags, so that buildings on the map can name several states in which they show a view.</remarks>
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
