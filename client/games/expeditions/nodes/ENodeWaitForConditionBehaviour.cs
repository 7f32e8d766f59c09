namespace Corvane.Games;

/// <summary>Completes a goal as soon as its condition holds, wherever the player is.</summary>
public class ENodeWaitForConditionBehaviour : NodeBehaviour<ENodeCondition>
{
    IModulesSubscriber? _subscriber;
    bool _isCompleting;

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
        if (!_isCompleting && CanComplete)
            Complete().Forget();
    }

    async Task Complete()
    {
        _isCompleting = true;
        try
        {
            // The change that brought it about is still being told to others.
            do
                await 0f;
            while (Locked);
            if (await TrySendCompleteRequest() != null)
                ExpeditionSystem.TryStartTutorial(Node, isComplete: true);
        }
        finally
        {
            _isCompleting = false;
        }
    }
}

/// <summary>Knows what its obstacles yield.</summary>
public sealed class ENodeClearObstacleBehaviour(ENodeClearObstacle node, ActiveExpedition expedition) : ENodeWaitForConditionBehaviour(node, expedition)
{
    public new ENodeClearObstacle Node => node;

    public bool HasTarget(ExpeditionEntityBehaviour entity) => Array.Exists(node.obstacles, obstacle => obstacle.id == entity.SceneId) && Expedition.IsHere;

    /// <summary>For the one that was cleared last.</summary>
    public IEnumerable<ItemStack> GetExpeditionItemRewards() => GetExpeditionItemRewards(node.GetDropAmount());
}
