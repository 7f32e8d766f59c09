using Corvane.Modules;
using Corvane.World;

namespace Corvane.Games;

/// <summary>A goal that the player can work on now: it marks things on the map, and tells the profile what was done.</summary>
public abstract class NodeBehaviour
{
    readonly List<ExpeditionEntityBehaviour> _entities = [];
    readonly NestedLock _lock = new();
    bool _isStopped;

    /// <summary>The progress that the player was last told of.</summary>
    int _lastProgress;

    protected NodeBehaviour(ExpeditionNode node, ActiveExpedition expedition)
    {
        (Node, Expedition) = (node, expedition);
        _lastProgress = node.GetProgress(null);
    }

    public ExpeditionNode Node { get; }
    public ActiveExpedition Expedition { get; }

    /// <summary>None before anything was done for it.</summary>
    public ExpeditionNodeProgress? Progress { get; private set; }

    /// <summary>A request of it is on its way, or the player sees what came of it.</summary>
    public bool Locked => _lock.Locked;

    public virtual bool CanComplete => Node.CanComplete(Progress);

    public int ProgressValue => Node.GetProgress(Progress);

    /// <summary>It is done, or the expedition is over, or the game begins anew.</summary>
    protected bool IsStopped => _isStopped || Profile.current == null;

    /// <summary>The quest that it is a part of.</summary>
    protected ENodeQuestBehaviour? QuestParent => Expedition.AllActiveNodes.OfType<ENodeQuestBehaviour>().FirstOrDefault(quest => quest.Node.subNodes.Contains(Node));

    /// <summary>What it yields can be used at once, so it must have a record.</summary>
    protected virtual bool CanStartProducer => Progress is null && Node is IExpeditionItemProducer { ExpeditionItem: { Empty: false } };

    public LockInstance Lock() => _lock.Lock();

    public virtual void UpdateProgress(ExpeditionNodeProgress? progress)
    {
        Progress = progress;
        if (CanStartProducer)
            TrySendStartNodeRequest().Forget();
    }

    public virtual void Stop()
    {
        _isStopped = true;
        Progress = null;
        foreach (var entity in _entities)
            entity.Alive()?.RemoveNodeEntityState(this);
        _entities.Clear();
    }

    /// <summary>The player has come to a place.</summary>
    public virtual void SceneLoaded(GameScene scene) => _entities.RemoveAll(entity => entity.IsDestroyed);

    /// <summary>What the player gets for others when it is completed.</summary>
    /// <param name="count">As much of each.</param>
    public IEnumerable<ItemStack> GetExpeditionItemRewards(int count) => Expedition.Data.elements
        .Where(node => node == Node || node is ENodeGroupSum sum && sum.subNodes.Contains(Node))
        .OrderByDescending(node => node == Node)
        .Where(node => node is IExpeditionItemProducer { ExpeditionItem: { Empty: false } })
        .Select(node => ItemStack.ExpeditionItem(node, count));

    protected async Task TrySendStartNodeRequest()
    {
        if (Locked || IsStopped)
            return;
        using var locked = Lock();
        await new Expeditions.StartNode { node = Node };
    }

    /// <returns>None when it can't be completed now.</returns>
    protected async Task<Inventory.RewardsResponse?> TrySendCompleteRequest()
    {
        if (Locked || IsStopped || !CanComplete)
            return null;
        using var locked = Lock();
        return await new Expeditions.CompleteNode { node = Node };
    }

    /// <summary>Tells of progress that the player hasn't heard of.</summary>
    protected void TryIncrementQuestUpdate()
    {
        if (QuestParent is not { } quest || CanComplete || ProgressValue <= _lastProgress)
            return;
        ExpeditionSystem.IncrementQuestUpdateCount(quest, updateNotify: false);
        _lastProgress = ProgressValue;
    }

    /// <summary>From now on a tap on that thing has to do with this goal.</summary>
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

/// <summary>A goal that is reached elsewhere.</summary>
sealed class EmptyNodeBehaviour(ExpeditionNode node, ActiveExpedition expedition) : NodeBehaviour(node, expedition);
