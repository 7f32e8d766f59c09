using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Games;

/// <summary>A node that needs resources: the player constructs a building or makes products in a workshop.</summary>
/// <remarks>
/// A step is one part of a construction, or one product. The player pays for it, waits until it is finished and collects its rewards. In a workshop, the
/// player can pay for several steps, which run one after another. Each of them occupies a slot until it is collected.
/// </remarks>
public sealed class ENodeNeedResourcesBehaviour(ENodeNeedResources node, ActiveExpedition expedition) : NodeBehaviour<ENodeNeedResources>(node, expedition)
{
    /// <summary>How long rewards stay above the building before they fly to their counters, in seconds. The player first sees the building change.</summary>
    public const float DropDelay = 2;

    /// <summary>How long the player sees a finished building before other screens open, in seconds.</summary>
    const float BuiltPause = 1.5f;

    public new ENodeNeedResourcesProgress? Progress => (ENodeNeedResourcesProgress?)base.Progress;

    /// <summary>The first step that isn't collected yet. In a workshop, all steps are the same.</summary>
    public ENodeResourceStep CurrentStep => Node.GetStep(Progress?.progress ?? 0);

    /// <summary>The time at which the running step will be finished. <see cref="Timestamp.Null"/> if all paid steps are finished.</summary>
    public Timestamp NextFinish => Progress?.NextFinishTime ?? Timestamp.Null;

    /// <summary>The number of slots to show. It decreases when fewer steps are left than the workshop has slots.</summary>
    public int ShowSlotsCount => Progress is { } work ? Math.Min(Node.StepCount - work.progress, Node.craftSlotCount) : Node.craftSlotCount;

    public int GetReadySlotsCount() => Progress?.FinishedSteps ?? 0;

    /// <summary>Returns the item that the player gets for the current step, such as the product of a workshop.</summary>
    public ItemStack GetRewardsStack() => Node.ProducesItems ? ItemStack.ExpeditionItem(Node, 1) : CurrentStep.rewards.FirstOrDefault(stack => stack.exists);

    /// <summary>Pays the resources for the next step.</summary>
    /// <inheritdoc cref="Collect"/>
    public Task<List<ItemStack>?> Pay(ExpeditionEntityBehaviour? entity) => Send(Expeditions.CompleteNeedResourcesNode.Pay(Node), entity);

    /// <summary>Collects what the finished steps have produced.</summary>
    /// <param name="entity">The entity above which the rewards appear. If null, the caller must show them.</param>
    /// <returns>The rewards. Null if another request is in progress.</returns>
    public Task<List<ItemStack>?> Collect(ExpeditionEntityBehaviour? entity) => Send(Expeditions.CompleteNeedResourcesNode.Collect(Node), entity);

    /// <summary>Finishes the running step immediately, for diamonds, and collects what all finished steps have produced.</summary>
    /// <returns>The rewards. Null if the player doesn't want to pay or another request is in progress.</returns>
    public async Task<List<ItemStack>?> Speedup(ExpeditionEntityBehaviour? entity, int seenPrice)
    {
        if (Locked)
            return null;
        var finish = NextFinish;
        bool canPay = await UserGlobal.EnsureEnoughCash(seenPrice, withInventory: true, LocationType.Expedition, finish, speedupType: SpeedupType.Expedition);
        // The expedition may have ended while the player was asked to confirm the payment.
        if (!canPay || IsStopped)
            return null;
        int price = SharedUtils.GetSpeedupCashCost(finish, SpeedupType.Expedition);
        // The price of a step only falls. If it has risen, the step that the player saw was already finished, and this is the price of the next one.
        if (finish.Passed || price > seenPrice)
            return await Collect(entity);
        return await Send(Expeditions.CompleteNeedResourcesNode.Speedup(Node, price), entity);
    }

    /// <summary>Calls <see cref="Pay"/>, <see cref="Collect"/> or <see cref="Speedup"/>.</summary>
    /// <param name="speedupCash">The price that the player has seen for a speedup. Negative to collect only what is already finished.</param>
    /// <param name="needFinishTimer">False to pay for the next step.</param>
    public Task<List<ItemStack>?> CompleteNode(ExpeditionEntityBehaviour? entity, int speedupCash, bool needFinishTimer) =>
        !needFinishTimer ? Pay(entity) : speedupCash < 0 ? Collect(entity) : Speedup(entity, speedupCash);

    public override void SceneLoaded(GameScene scene)
    {
        base.SceneLoaded(scene);
        TryAddBehaviour<ENodeNeedResourcesEntityState>(scene, Node.sceneRef);
    }

    /// <summary>Sends a request and shows its results. Does nothing if another request of this node is in progress.</summary>
    async Task<List<ItemStack>?> Send(Expeditions.CompleteNeedResourcesNode request, ExpeditionEntityBehaviour? entity)
    {
        if (Locked || IsStopped)
            return null;
        using var nodeLocked = Lock();
        return await (Node.logic == NeedResourcesLogic.Craft ? SendAndDrop(request, entity) : Construct(request, entity));
    }

    /// <summary>Sends a request for a construction, and lets the player see a finished building before other screens open.</summary>
    async Task<List<ItemStack>> Construct(Expeditions.CompleteNeedResourcesNode request, ExpeditionEntityBehaviour? entity)
    {
        List<ItemStack> rewards;
        using (AutoScreenSystem.Lock())
        {
            rewards = await SendAndDrop(request, entity);
            // Many buildings take no time, so they are finished as soon as the player has paid.
            bool isBuilt = Expeditions.InstanceReadonly.IsNodeCompleted(Node);
            (isBuilt ? SoundConfig.C.finishConstructEvent : SoundConfig.C.startConstructEvent).PlayOnceInDefault();
            if (isBuilt)
                await BuiltPause;
        }
        AutoScreenSystem.TryShowScreens().Forget();
        return rewards;
    }

    /// <summary>Sends a request, and drops its rewards above the entity. Until then, clicks on the entity are ignored.</summary>
    async Task<List<ItemStack>> SendAndDrop(Expeditions.CompleteNeedResourcesNode request, ExpeditionEntityBehaviour? entity)
    {
        using var entityLocked = entity?.Lock();
        // Found now, because the quest may no longer be active after the request.
        var quest = QuestParent;
        var response = await request;
        ExpeditionSystem.IncrementQuestUpdateCount(quest, updateNotify: false);
        List<ItemStack> rewards = [.. response.rewards ?? []];
        if (entity.Alive() is { } building)
            DropSystem.Drop(rewards, building.Object.WorldPosition, waitDelay: DropDelay);
        return rewards;
    }
}
