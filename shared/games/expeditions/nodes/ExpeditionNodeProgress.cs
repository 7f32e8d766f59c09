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

    /// <summary>What the player has done for the goal. To get a number for any kind of goal, call <see cref="ExpeditionNode.GetProgress"/> instead.</summary>
    /// <remarks>
    /// The number of collected steps of an <see cref="ENodeNeedResources"/>, or a bit mask of the uncovered objects of an <see cref="ENodeUncoverObject"/>.
    /// Always 0 for all other kinds, whose progress isn't stored but calculated.
    /// </remarks>
    public int progress { get; internal set; }

    /// <summary>How many of the items that this goal yields, such as driftwood, were already used for other goals.</summary>
    public int consumed { get; internal set; }

    /// <summary>The goal, as profiles store it. In most subclasses, <see cref="Data"/> returns it with its exact type.</summary>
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

    /// <summary>Returns the number of steps, objects or tasks that are done, for <see cref="ExpeditionNode.GetProgress"/>.</summary>
    public virtual int GetProgress() => progress;

    /// <summary>Called when a request wants to complete the goal. Subclasses can refuse that, and quests give their rewards here.</summary>
    /// <param name="completed">Whether the goal is completed. Callers pass true, so a subclass only has to set it if the goal isn't done yet.</param>
    public virtual void Complete(ref bool completed) => completed = true;
}
