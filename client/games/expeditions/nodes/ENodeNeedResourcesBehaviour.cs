using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Games;

/// <summary>A node that needs resources: the player constructs a building or makes products in a workshop.</summary>
/// <remarks>
/// A step is one part of a construction, or one product. The player pays for it, waits until it is finished and collects its rewards.
/// Products that are paid for while another one is being made wait in a queue. Each product occupies a slot of the queue until it is collected.
/// </remarks>
public sealed class ENodeNeedResourcesBehaviour(ENodeNeedResources node, ActiveExpedition expedition) : NodeBehaviour<ENodeNeedResources>(node, expedition)
{
    /// <summary>How long rewards stay above the building before they fly to their counters, in seconds. The player first sees the building change.</summary>
    public const float DropDelay = 2;

    /// <summary>The price in requests that let the running step continue.</summary>
    const int NoSpeedup = -1;

    public new ENodeNeedResourcesProgress? Progress => (ENodeNeedResourcesProgress?)base.Progress;

    /// <summary>The first step that isn't collected yet. In a workshop, all steps are the same.</summary>
    public ENodeResourceStep CurrentStep => Node.GetStep(Progress?.progress ?? 0);

    /// <summary>The time at which the running step is finished, or <see cref="Timestamp.Null"/> if no work is in progress.</summary>
    public Timestamp NextFinish
    {
        get
        {
            int ready = GetReadySlotsCount();
            return ready < GetPaidSlotsCount() ? FirstFinish + CurrentStep.duration * ready : Timestamp.Null;
        }
    }

    /// <summary>The number of slots to show. It decreases when fewer products are left to make than the queue can hold.</summary>
    public int ShowSlotsCount => Progress is { } work ? Math.Min(Node.StepCount - work.progress, Node.craftSlotCount) : Node.craftSlotCount;

    /// <summary>The time at which the first uncollected step is finished. Each of the others takes one duration longer. Null if nothing is paid.</summary>
    Timestamp FirstFinish => Progress?.finishTime ?? Timestamp.Null;

    /// <summary>Returns how many steps the player has paid for and not collected yet.</summary>
    public int GetPaidSlotsCount() => FirstFinish.IsNull ? 0 : Progress!.craftQueueLength + 1;

    /// <summary>Returns how many finished steps the player hasn't collected yet.</summary>
    public int GetReadySlotsCount()
    {
        if (FirstFinish.IsNull || !FirstFinish.Passed)
            return 0;
        int paid = GetPaidSlotsCount(), duration = CurrentStep.duration.value;
        return duration > 0 ? Math.Min(1 + (Timestamp.Now - FirstFinish).value / duration, paid) : paid;
    }

    /// <summary>Returns the item that the player gets for the current step, such as the product of a workshop.</summary>
    public ItemStack GetRewardsStack() =>
        Node.item is { Empty: false } ? ItemStack.ExpeditionItem(Node, 1) : CurrentStep.rewards.FirstOrDefault(stack => stack.exists);

    /// <summary>Pays the resources for the next step.</summary>
    /// <inheritdoc cref="Collect"/>
    public Task<List<ItemStack>?> Pay(ExpeditionEntityBehaviour? entity) => Send(new() { node = Node, cash = NoSpeedup, needFinishTimer = false }, entity);

    /// <summary>Collects what the finished steps have produced.</summary>
    /// <param name="entity">The entity above which the rewards appear. If null, the caller must show them.</param>
    /// <returns>The rewards. Null if another request is in progress.</returns>
    public Task<List<ItemStack>?> Collect(ExpeditionEntityBehaviour? entity) => Send(new() { node = Node, cash = NoSpeedup, needFinishTimer = true }, entity);

    /// <summary>Finishes the running step immediately, for diamonds, and collects what all finished steps have produced.</summary>
    /// <param name="seenPrice">The price that the player has seen.</param>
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
        // The price only falls while a step is running. If it is higher now, the step that the player saw was already finished, and the next one has begun.
        int price = SharedUtils.GetSpeedupCashCost(finish, SpeedupType.Expedition);
        bool isFinished = finish.Passed || price > seenPrice;
        return await (isFinished ? Collect(entity) : Send(new() { node = Node, cash = price, needFinishTimer = true }, entity));
    }

    /// <summary>Does the same as <see cref="Pay"/> or, with <paramref name="needFinishTimer"/>, as <see cref="Speedup"/>.</summary>
    /// <param name="speedupCash">The price for <see cref="Speedup"/>. If it is negative, the running step continues, as with <see cref="Collect"/>.</param>
    public Task<List<ItemStack>?> CompleteNode(ExpeditionEntityBehaviour? entity, int speedupCash, bool needFinishTimer) =>
        !needFinishTimer ? Pay(entity) : speedupCash < 0 ? Collect(entity) : Speedup(entity, speedupCash);

    public override void SceneLoaded(GameScene scene)
    {
        base.SceneLoaded(scene);
        TryAddBehaviour<ENodeNeedResourcesEntityState>(scene, Node.sceneRef);
    }

    /// <summary>Sends a request, unless another one is in progress. After a construction, shows the building before other screens open.</summary>
    async Task<List<ItemStack>?> Send(Expeditions.CompleteNeedResourcesNode request, ExpeditionEntityBehaviour? entity)
    {
        if (Locked || IsStopped)
            return null;
        using var locked = Lock();
        if (Node.logic == NeedResourcesLogic.Craft)
            return await TakeRewards(request, entity);
        List<ItemStack> rewards;
        using (AutoScreenSystem.Lock())
        {
            rewards = await TakeRewards(request, entity);
            await ShowConstruction();
        }
        AutoScreenSystem.TryShowScreens().Forget();
        return rewards;
    }

    /// <summary>Sends a request, and drops its rewards above the entity.</summary>
    async Task<List<ItemStack>> TakeRewards(Expeditions.CompleteNeedResourcesNode request, ExpeditionEntityBehaviour? entity)
    {
        using var locked = entity?.Lock();
        // Found now, because the quest may no longer be active after the request.
        var quest = QuestParent;
        var response = await request;
        ExpeditionSystem.IncrementQuestUpdateCount(quest, updateNotify: false);
        List<ItemStack> rewards = [.. response.rewards ?? []];
        if (entity.Alive() is { } building)
            DropSystem.Drop(rewards, building.Object.WorldPosition, waitDelay: DropDelay);
        return rewards;
    }

    /// <summary>Plays the sound of the construction. If the building is finished, waits until the player has seen it.</summary>
    async Task ShowConstruction()
    {
        const float secondsToLook = 1.5f;
        // Many buildings take no time, so they are finished as soon as the player has paid.
        bool isBuilt = Expeditions.InstanceReadonly.IsNodeCompleted(Node);
        (isBuilt ? SoundConfig.C.finishConstructEvent : SoundConfig.C.startConstructEvent).PlayOnceInDefault();
        if (isBuilt)
            await secondsToLook;
    }
}
