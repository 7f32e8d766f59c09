using Corvane.World;

namespace Corvane.Games;

/// <summary>The client side of a node: one goal of a running expedition, such as a quest or a building to construct.</summary>
/// <remarks><see cref="ActiveExpedition"/> creates it when the player can work on the node, and stops it when the node or the expedition ends.</remarks>
public abstract class NodeBehaviour(ExpeditionNode node, ActiveExpedition expedition)
{
    readonly List<Action> _untilStopped = [];
    readonly NestedLock _lock = new();
    bool _isStopped;

    /// <summary>The building on the current map whose clicks this node handles, or null. Each node has one at most.</summary>
    ExpeditionEntityBehaviour? _entity;

    /// <summary>The progress that <see cref="TryIncrementQuestUpdate"/> has already announced. At first, that with which the node became active.</summary>
    int _lastProgress = node.GetProgress(null);

    public ExpeditionNode Node { get; } = node;
    public ActiveExpedition Expedition { get; } = expedition;

    /// <summary>The node's progress as stored in the profile. Null before the node is started and after it is completed.</summary>
    public ExpeditionNodeProgress? Progress { get; private set; }

    /// <summary>Whether a request of the node is in progress, or its scenario or result is being shown.</summary>
    public bool Locked => _lock.Locked;

    /// <summary>Whether the progress has reached the node's total. Resources that the player must pay don't count before the payment.</summary>
    public virtual bool CanComplete => Node.CanComplete(Progress);

    public int ProgressValue => Node.GetProgress(Progress);

    /// <summary>Whether the node is completed, the expedition is over or the game is restarting.</summary>
    protected bool IsStopped => _isStopped || Profile.current == null;

    /// <summary>The active quest that contains this node as a task, or null.</summary>
    protected ENodeQuestBehaviour? QuestParent =>
        Expedition.AllActiveNodes.OfType<ENodeQuestBehaviour>().FirstOrDefault(quest => quest.Node.subNodes.Contains(Node));

    /// <summary>Whether the node produces items for other nodes and hasn't been started yet. Such nodes are started automatically.</summary>
    protected virtual bool CanStartProducer => Progress is null && Node.ProducesItems;

    public LockInstance Lock() => _lock.Lock();

    /// <summary>Called when the node becomes active, and after each change of the expeditions in the profile.</summary>
    public virtual void UpdateProgress(ExpeditionNodeProgress? progress)
    {
        Progress = progress;
        if (CanStartProducer)
            TrySendStartNodeRequest().Forget();
    }

    /// <summary>Called when a map or the town has loaded, and when the node becomes active. Forgets the entity if its map was unloaded.</summary>
    public virtual void SceneLoaded(GameScene scene) => _entity = _entity.Alive();

    /// <summary>Ends the node's subscriptions, and leaves its entity. Called when the node is completed or the expedition ends.</summary>
    public void Stop()
    {
        _isStopped = true;
        _untilStopped.ForEach(undo => undo());
        Progress = null;
        _entity.Alive()?.RemoveNodeEntityState(this);
        _entity = null;
    }

    /// <summary>Returns the items for other nodes that the player gets from this node, and from each sum of nodes that includes it.</summary>
    /// <param name="count">The amount of each item.</param>
    public IEnumerable<ItemStack> GetExpeditionItemRewards(int count)
    {
        var sums = Expedition.Data.elements.OfType<ENodeGroupSum>().Where(sum => sum.subNodes.Contains(Node));
        return sums.Prepend(Node).Where(node => node.ProducesItems).Select(node => ItemStack.ExpeditionItem(node, count));
    }

    /// <summary>Runs an action when the node stops. The action usually ends a subscription: <c>OwnUntilStopped(Expeditions.Follow(Update))</c>.</summary>
    protected void OwnUntilStopped(Action undo) => _untilStopped.Add(undo);

    /// <summary>Starts the node in the profile, unless another request of the node is in progress.</summary>
    protected async Task TrySendStartNodeRequest()
    {
        if (Locked || IsStopped)
            return;
        using var locked = Lock();
        await new Expeditions.StartNode { node = Node };
    }

    /// <summary>Completes the node in the profile. Returns the rewards, or null if the node can't be completed now.</summary>
    protected async Task<Inventory.RewardsResponse?> TrySendCompleteRequest()
    {
        if (Locked || IsStopped || !CanComplete)
            return null;
        using var locked = Lock();
        return await new Expeditions.CompleteNode { node = Node };
    }

    /// <summary>Announces new progress beside the logbook's button. Completing the node isn't announced here, because its quest does that.</summary>
    protected void TryIncrementQuestUpdate()
    {
        if (QuestParent is not { } quest || CanComplete || ProgressValue <= _lastProgress)
            return;
        // Unlike a completed task, this doesn't make the logbook open at the page of the quest.
        ExpeditionSystem.IncrementQuestUpdateCount(quest, updateNotify: false);
        _lastProgress = ProgressValue;
    }

    /// <summary>Lets this node determine what a click on its entity does. Does nothing if the entity isn't in the scene.</summary>
    protected void TryAddBehaviour<TState>(GameScene scene, SceneIdRef sceneRef) where TState : ENodeEntityState, new()
    {
        // If the node became active while the map was loading, this method is called twice for the same entity.
        if (ExpeditionPlayerMap.Get(scene)?.GetEntity(sceneRef) is not { } entity || entity == _entity)
            return;
        entity.AddNodeEntityState<TState>(this);
        _entity = entity;
    }
}

public abstract class NodeBehaviour<TNode>(TNode node, ActiveExpedition expedition) : NodeBehaviour(node, expedition) where TNode : ExpeditionNode
{
    public new TNode Node => node;
}

/// <summary>The behaviour of nodes that need no code on the client, such as <see cref="ENodeSceneAccess"/>.</summary>
sealed class EmptyNodeBehaviour(ExpeditionNode node, ActiveExpedition expedition) : NodeBehaviour(node, expedition);
