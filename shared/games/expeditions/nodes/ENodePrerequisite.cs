/*
 * Measures a goal by looking at another one, ignoring the progress passed in. For a required
 * state, GetProgress yields 0 or 1 against a Total of 1. For InProgress, it yields the target's
 * own progress, to be compared with targetNodeStep.
 */
using Corvane.Modules;

namespace Corvane;

/// <summary>A goal that is reached when another goal has a certain state or progress.</summary>
public class ENodePrerequisite : ENodeCondition, IENodeWithHint
{
    public ExpeditionNode? targetNode;
    public NodeState targetNodeState = NodeState.Completed;

    /// <summary>The required progress of <see cref="targetNode"/>. Used only if <see cref="targetNodeState"/> is <see cref="NodeState.InProgress"/>.</summary>
    public int targetNodeStep;

    public override int Total => targetNodeState == NodeState.InProgress ? targetNodeStep : 1;
    public override bool ShowProgress => targetNodeState == NodeState.InProgress && targetNode is { ShowProgress: true };
    public override ExpeditionNode? VirtualDependency => targetNode;

    public override int GetProgress(ExpeditionNodeProgress? progress)
    {
        if (targetNode is null)
            return 1;
        var expeditions = Expeditions.InstanceReadonly;
        var state = expeditions.GetNodeState(targetNode, out var target);
        // Relies on the numeric order of the states: if Completed (4) is required, Closed (8)
        // gives 1 and InProgress (2) gives 0.
        if (targetNodeState != NodeState.InProgress)
            return state >= targetNodeState ? 1 : 0;
        if (targetNodeStep <= 0)
            return expeditions.IsNodeUnlocked(targetNode, out _) ? 1 : 0;
        // A completed or closed target counts as having reached the required step, whatever its
        // progress says now.
        if (state >= NodeState.Completed)
            return targetNodeStep;
        // An unlocked target can advance before it is started, so only a locked one is forced to
        // 0.
        return state == NodeState.NotStarted && !expeditions.IsNodeUnlocked(targetNode, out _) ? 0 : targetNode.GetProgress(target);
    }

    public override IModulesSubscriber AddSubscribers(IModulesSubscriber subscriber)
    {
        // The target's state comes from Expeditions, but its progress may depend on further
        // modules, which it adds itself.
        subscriber = subscriber.To<Expeditions>();
        return targetNode?.AddSubscribers(subscriber) ?? subscriber;
    }

    public IEnumerable<SceneIdRef> GetHintTargets() => (targetNode as IENodeWithHint)?.GetHintTargets() ?? [];

    public override bool Validate(out string? error) =>
        targetNode is null ? Fail("Не указана требуемая нода", out error)
        : targetNodeState == NodeState.InProgress && targetNodeStep > targetNode.Total ? Fail("Прогресс превышает максимум целевой ноды", out error)
        : base.Validate(out error);
}
