using Corvane.World;

namespace Corvane.Games;

/// <summary>The client side of a node that the player can work on. Handles clicks on its entities, and sends requests when something is achieved.</summary>
public abstract class NodeBehaviour
{
    readonly List<ExpeditionEntityBehaviour> _entities = [];
    readonly List<Action> _untilStopped = [];
    readonly NestedLock _lock = new();
    bool _isStopped;

    /// <summary>The progress that the player was last notified of.</summary>
    int _lastProgress;

    protected NodeBehaviour(ExpeditionNode node, ActiveExpedition expedition)
    {
        (Node, Expedition) = (node, expedition);
        _lastProgress = node.GetProgress(null);
    }

    public ExpeditionNode Node { get; }
    public ActiveExpedition Expedition { get; }

    /// <summary>The node's progress as stored in the profile, or null if none is stored.</summary>
    public ExpeditionNodeProgress? Progress { get; private set; }

    /// <summary>Whether a request of the node is in progress, or its result is being shown.</summary>
    public bool Locked => _lock.Locked;

    public virtual bool CanComplete => Node.CanComplete(Progress);

    public int ProgressValue => Node.GetProgress(Progress);

    /// <summary>Whether the node is completed, the expedition is over or the game is restarting.</summary>
    protected bool IsStopped => _isStopped || Profile.current == null;

    /// <summary>The active quest that contains this node as a task, or null.</summary>
    protected ENodeQuestBehaviour? QuestParent =>
        Expedition.AllActiveNodes.OfType<ENodeQuestBehaviour>().FirstOrDefault(quest => quest.Node.subNodes.Contains(Node));

    /// <summary>Whether the node produces items for other nodes and hasn't been started yet. Such nodes are started automatically.</summary>
    protected virtual bool CanStartProducer => Progress is null && Node is IExpeditionItemProducer { ExpeditionItem: { Empty: false } };

    public LockInstance Lock() => _lock.Lock();

    public virtual void UpdateProgress(ExpeditionNodeProgress? progress)
    {
        Progress = progress;
        if (CanStartProducer)
            TrySendStartNodeRequest().Forget();
    }

    public void Stop()
    {
        _untilStopped.ForEach(undo => undo());
        _isStopped = true;
        Progress = null;
        foreach (var entity in _entities)
            entity.Alive()?.RemoveNodeEntityState(this);
        _entities.Clear();
    }

    /// <summary>Called when a map or the town has loaded, and when the node becomes active.</summary>
    public virtual void SceneLoaded(GameScene scene) => _entities.RemoveAll(entity => entity.IsDestroyed);

    /// <summary>Returns the items that the node produces for other nodes.</summary>
    /// <param name="count">The amount of each item.</param>
    public IEnumerable<ItemStack> GetExpeditionItemRewards(int count) => Expedition.Data.elements
        .Where(node => node == Node || node is ENodeGroupSum sum && sum.subNodes.Contains(Node))
        .OrderByDescending(node => node == Node)
        .Where(node => node is IExpeditionItemProducer { ExpeditionItem: { Empty: false } })
        .Select(node => ItemStack.ExpeditionItem(node, count));

    /// <summary>Runs an action when the node stops. The action usually ends a subscription: <c>OwnUntilStopped(Expeditions.Follow(Update))</c>.</summary>
    protected void OwnUntilStopped(Action undo) => _untilStopped.Add(undo);

    protected async Task TrySendStartNodeRequest()
    {
        if (Locked || IsStopped)
            return;
        using var locked = Lock();
        await new Expeditions.StartNode { node = Node };
    }

    /// <summary>Completes the node in the profile.</summary>
    /// <returns>The rewards, or null if the node can't be completed now.</returns>
    protected async Task<Inventory.RewardsResponse?> TrySendCompleteRequest()
    {
        if (Locked || IsStopped || !CanComplete)
            return null;
        using var locked = Lock();
        return await new Expeditions.CompleteNode { node = Node };
    }

    /// <summary>Notifies the player if the node has made progress for its quest.</summary>
    protected void TryIncrementQuestUpdate()
    {
        if (QuestParent is not { } quest || CanComplete || ProgressValue <= _lastProgress)
            return;
        ExpeditionSystem.IncrementQuestUpdateCount(quest, updateNotify: false);
        _lastProgress = ProgressValue;
    }

    /// <summary>Lets this node determine what a click on an entity does.</summary>
    protected void TryAddBehaviour<TState>(GameScene scene, SceneIdRef thing) where TState : ENodeEntityState, new()
    {
        if (ExpeditionPlayerMap.Get(scene)?.GetEntity(thing) is not { } entity || _entities.Contains(entity))
            return;
        entity.AddNodeEntityState<TState>(this);
        _entities.Add(entity);
    }
}

public abstract class NodeBehaviour<TNode>(TNode node, ActiveExpedition expedition) : NodeBehaviour(node, expedition) where TNode : ExpeditionNode
{
    public new TNode Node => node;
}

/// <summary>The behaviour of nodes that need no code on the client, such as <see cref="ENodeSceneAccess"/>.</summary>
sealed class EmptyNodeBehaviour(ExpeditionNode node, ActiveExpedition expedition) : NodeBehaviour(node, expedition);
