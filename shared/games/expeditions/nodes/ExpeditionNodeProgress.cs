namespace Corvane;

/// <summary>The player's progress towards a goal of an expedition, such as a bridge to build. In code, goals are called nodes.</summary>
/// <remarks>
/// Exists from the goal's start until its completion. Some kinds of goals have a subclass, which stores more or checks whether the goal is done.
/// <see cref="ExpeditionNode.ProgressType"/> selects the class.
/// </remarks>
[SharedSerializable, InitializeType]
public class ExpeditionNodeProgress
{
    // Profiles don't contain the name of the subclass, so the serializer gets it from the goal. If the goal no longer exists, the progress is read as null.
    static ExpeditionNodeProgress() => Serialization.AddSerializer(
        new SerializationExtended.CallbackDiscriminatorSerializer<ExpeditionNodeProgress, ExpeditionNode>(nameof(data), node => node?.ProgressType));

    /// <summary>What the player has done for the goal. To get a number for any kind of goal, call <see cref="ExpeditionNode.GetProgress"/> instead.</summary>
    /// <remarks>
    /// In <see cref="ENodeNeedResourcesProgress"/>, the number of collected steps. In <see cref="ENodeUncoverObjectProgress"/>, a bit mask of the uncovered
    /// objects. Always 0 for all other goals, whose progress isn't stored but calculated from the rest of the profile.
    /// </remarks>
    public int progress { get; internal set; }

    /// <summary>How many of the items that this goal yields, such as driftwood, were already used for other goals.</summary>
    public int consumed { get; internal set; }

    /// <summary>The goal, under the name by which profiles store it.</summary>
    public ExpeditionNode data { get; internal set; } = null!;

    public Timestamp startTime { get; internal set; }

    /// <summary>The goal, for all other code. Subclasses for one kind of goal replace this property with one of the exact type.</summary>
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

    /// <summary>Called before the goal is completed. Quests give their rewards here. Other subclasses refuse if the goal isn't done yet.</summary>
    /// <param name="completed">Callers pass true. If a subclass changes that to false, the goal stays in progress.</param>
    public virtual void Complete(ref bool completed) => completed = true;
}
