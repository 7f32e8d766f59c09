namespace Corvane.Games;

/// <summary>Completes a node as soon as its condition is met, even while the player is in the town.</summary>
public class ENodeWaitForConditionBehaviour : NodeBehaviour<ENodeCondition>
{
    readonly NestedLock _completing = new();
    IModulesSubscriber? _subscriber;

    public ENodeWaitForConditionBehaviour(ENodeCondition node, ActiveExpedition expedition) : base(node, expedition) =>
        node.AddSubscribers(ClientProfile.CreateSubscriber(Update, ref _subscriber)).Subscribe();

    protected override bool CanStartProducer => base.CanStartProducer && !CanComplete;

    public override void Stop()
    {
        ClientProfile.DisposeSubscriber(ref _subscriber);
        base.Stop();
    }

    void Update()
    {
        TryIncrementQuestUpdate();
        if (!_completing.Locked && CanComplete)
            Complete().Forget();
    }

    async Task Complete()
    {
        using var completing = _completing.Lock();
        // Other listeners must first be notified of the change that has met the condition.
        do
            await 0f;
        while (Locked);
        if (await TrySendCompleteRequest() != null)
            ExpeditionSystem.TryStartTutorial(Node, isComplete: true);
    }
}

/// <summary>A node that waits until certain obstacles are cleared. The node can produce an item for each cleared obstacle.</summary>
public sealed class ENodeClearObstacleBehaviour(ENodeClearObstacle node, ActiveExpedition expedition) : ENodeWaitForConditionBehaviour(node, expedition)
{
    public new ENodeClearObstacle Node => node;

    public bool HasTarget(ExpeditionEntityBehaviour entity) => Array.Exists(node.obstacles, obstacle => obstacle.id == entity.SceneId) && Expedition.IsHere;

    /// <summary>Returns the items that the most recently cleared obstacle has produced.</summary>
    public IEnumerable<ItemStack> GetExpeditionItemRewards() => GetExpeditionItemRewards(node.GetDropAmount());
}
