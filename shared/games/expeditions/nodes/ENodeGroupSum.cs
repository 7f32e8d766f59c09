/*
 * Keeps no count of its own: target and progress are recomputed from the subgoals at each call,
 * and hints and subscriptions are merged from them too.
 */
using Corvane.Modules;

namespace Corvane;

/// <summary>A goal whose progress is the sum of the progress of several other goals.</summary>
public class ENodeGroupSum : ENodeCondition, IExpeditionItemProducer
{
    public ExpeditionNode[] subNodes = [];
    public ExpeditionItem? item;

    public override int Total => subNodes.Sum(node => node.Total);

    ExpeditionItem? IExpeditionItemProducer.ExpeditionItem => item;

    public override int GetProgress(ExpeditionNodeProgress? progress)
    {
        int sum = 0;
        foreach (var node in subNodes)
        {
            // Only the record matters here; it is null for a subgoal that isn't in progress.
            Expeditions.InstanceReadonly.GetNodeState(node, out var part);
            // Not capped per subgoal: owning 7 items where an ENodeHaveItems needs 5 adds 7.
            sum += node.GetProgress(part);
        }
        return sum;
    }

    public override ExpeditionNode[] GetSubtasks() => subNodes;

    public IEnumerable<SceneIdRef> GetHintTargets() => subNodes.OfType<IExpeditionItemProducer>().SelectMany(node => node.GetHintTargets());

    /// <summary>
    /// Expeditions is included because GetProgress reads the subgoals' records there.
    /// </summary>
    public override IModulesSubscriber AddSubscribers(IModulesSubscriber subscriber) =>
        subNodes.Aggregate(subscriber.To<Expeditions>(), (all, node) => node.AddSubscribers(all));

    public override bool Validate(out string? error) => subNodes.Length == 0 ? Fail("Не добавлены задачи", out error) : base.Validate(out error);
}
