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

    /// <summary>The stored form of the progress. What it means depends on the kind of goal; use <see cref="GetProgress"/> to get a number.</summary>
    /// <remarks>For an <see cref="ENodeNeedResources"/>, it is the number of collected steps, for an <see cref="ENodeUncoverObject"/> a bit mask.</remarks>
    public int progress { get; internal set; }

    /// <summary>How many of the items that this goal yields, such as driftwood, were already used for other goals.</summary>
    public int consumed { get; internal set; }

    /// <summary>The goal. Profiles store it under this name.</summary>
    public ExpeditionNode data { get; internal set; } = null!;

    public Timestamp startTime { get; internal set; }

    /// <summary>The goal. In subclasses, this property has the exact type.</summary>
    public ExpeditionNode Data => data;

    /// <summary>Creates the progress of a goal that starts now. The caller stores it.</summary>
    public static ExpeditionNodeProgress Create(ExpeditionNode node)
    {
        var progress = (ExpeditionNodeProgress)Activator.CreateInstance(node.ProgressType)!;
        progress.data = node;
        progress.startTime = Timestamp.Now;
        return progress;
    }

    /// <summary>Returns the progress as a number. <see cref="ExpeditionNode.GetProgress"/> also supports goals that store none, or haven't started.</summary>
    public virtual int GetProgress() => progress;

    /// <summary>Called when a request wants to complete the goal. Overrides can refuse that, and quests give their rewards here.</summary>
    /// <param name="completed">Whether the goal is completed. The caller passes true, so an override only has to set it if the goal isn't done yet.</param>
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
