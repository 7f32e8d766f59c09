using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Games;

/// <summary>A node that needs resources: the player constructs a building or makes products in a workshop.</summary>
/// <remarks>A step is one part of a construction, or one product. Products that the player has paid for wait in a queue.</remarks>
public sealed class ENodeNeedResourcesBehaviour(ENodeNeedResources node, ActiveExpedition expedition) : NodeBehaviour<ENodeNeedResources>(node, expedition)
{
    /// <summary>How long rewards stay above the building before they fly to their counters, in seconds. The player first sees the building change.</summary>
    public const float DropDelay = 2;

    /// <summary>How long the player sees a finished building before the next screen opens, in seconds.</summary>
    const float LookTime = 1.5f;

    /// <summary>The value of <c>speedupCash</c> if the player doesn't pay for finishing the running step immediately.</summary>
    public const int NoSpeedup = -1;

    public new ENodeNeedResourcesProgress? Progress => (ENodeNeedResourcesProgress?)base.Progress;

    public ENodeResourceStep CurrentStep => Node.GetStep(Progress?.progress ?? 0);

    /// <summary>The time at which the running step is finished, or <see cref="Timestamp.Null"/> if no work is in progress.</summary>
    public Timestamp NextFinish
    {
        get
        {
            int ready = GetReadySlotsCount();
            return ready < GetPaidSlotsCount() ? Progress!.finishTime + CurrentStep.duration * ready : Timestamp.Null;
        }
    }

    /// <summary>The number of slots to show. It decreases when fewer products are left to make than the queue can hold.</summary>
    public int ShowSlotsCount => Progress is { } work ? Math.Min(Node.StepCount - work.progress, Node.craftSlotCount) : Node.craftSlotCount;

    /// <summary>Returns how many steps the player has paid for and not collected yet.</summary>
    public int GetPaidSlotsCount() => Progress is { finishTime.IsNull: false } work ? work.craftQueueLength + 1 : 0;

    /// <summary>Returns how many finished steps the player hasn't collected yet.</summary>
    public int GetReadySlotsCount()
    {
        if (Progress is not { finishTime: { IsNull: false, Passed: true } firstFinish })
            return 0;
        int paid = GetPaidSlotsCount(), duration = CurrentStep.duration.value;
        return duration > 0 ? Math.Min(1 + (Timestamp.Now - firstFinish).value / duration, paid) : paid;
    }

    /// <summary>Returns the item that the player gets for the current step, such as the product of a workshop.</summary>
    public ItemStack GetRewardsStack() =>
        Node.item is { Empty: false } ? ItemStack.ExpeditionItem(Node, 1) : CurrentStep.rewards.FirstOrDefault(stack => stack.exists);

    /// <summary>Pays the resources for the next step.</summary>
    /// <inheritdoc cref="CompleteNode"/>
    public Task<List<ItemStack>?> Pay(ExpeditionEntityBehaviour? entity) => CompleteNode(entity, NoSpeedup, needFinishTimer: false);

    /// <summary>Collects what the finished steps have produced. If a price is given, also finishes the running step immediately.</summary>
    /// <inheritdoc cref="CompleteNode"/>
    public Task<List<ItemStack>?> Collect(ExpeditionEntityBehaviour? entity, int speedupCash = NoSpeedup) =>
        CompleteNode(entity, speedupCash, needFinishTimer: true);

    /// <summary>Does the work of <see cref="Pay"/> and <see cref="Collect"/>.</summary>
    /// <param name="entity">The entity above which the rewards appear. If null, the caller must show them.</param>
    /// <param name="speedupCash">The price in diamonds that the player has seen for finishing the step immediately, or <see cref="NoSpeedup"/>.</param>
    /// <param name="needFinishTimer">True to collect, false to pay for a step.</param>
    /// <returns>The rewards. Null if the player doesn't want to pay or another request is in progress.</returns>
    public async Task<List<ItemStack>?> CompleteNode(ExpeditionEntityBehaviour? entity, int speedupCash, bool needFinishTimer)
    {
        if (Locked)
            return null;
        bool isSpeedup = speedupCash >= 0;
        var finish = NextFinish;
        if (isSpeedup)
        {
            bool canPay = await UserGlobal.EnsureEnoughCash(
                speedupCash, withInventory: true, LocationType.Expedition, finish, speedupType: SpeedupType.Expedition);
            if (!canPay)
                return null;
        }
        // The node may have changed while the player was asked to confirm the payment.
        if (Locked || IsStopped)
            return null;
        if (isSpeedup)
            speedupCash = GetCurrentPrice(finish, speedupCash);
        using var locked = Lock();
        return Node.logic == NeedResourcesLogic.Craft
            ? await SendStep(entity, speedupCash, needFinishTimer)
            : await Construct(entity, speedupCash, needFinishTimer);
    }

    public override void SceneLoaded(GameScene scene)
    {
        base.SceneLoaded(scene);
        TryAddBehaviour<ENodeNeedResourcesEntityState>(scene, Node.sceneRef);
    }

    /// <summary>Returns the price for finishing the step now, which may have dropped since the player saw it.</summary>
    /// <returns><see cref="NoSpeedup"/> if the step is finished by now, or if the price is higher because the next product has begun.</returns>
    static int GetCurrentPrice(Timestamp finish, int seenPrice)
    {
        int price = SharedUtils.GetSpeedupCashCost(finish, SpeedupType.Expedition);
        return finish.Passed || price > seenPrice ? NoSpeedup : price;
    }

    /// <summary>Starts or finishes a construction step. The player sees a finished building for a moment before other screens open.</summary>
    async Task<List<ItemStack>> Construct(ExpeditionEntityBehaviour? entity, int speedupCash, bool needFinishTimer)
    {
        List<ItemStack> gains;
        using (AutoScreenSystem.Lock())
        {
            gains = await SendStep(entity, speedupCash, needFinishTimer);
            // Many buildings take no time, so they are finished as soon as the player has paid.
            bool isBuilt = Expeditions.InstanceReadonly.IsNodeCompleted(Node);
            (isBuilt ? SoundConfig.C.finishConstructEvent : SoundConfig.C.startConstructEvent).PlayOnceInDefault();
            if (isBuilt)
                await LookTime;
        }
        AutoScreenSystem.TryShowScreens().Forget();
        return gains;
    }

    async Task<List<ItemStack>> SendStep(ExpeditionEntityBehaviour? entity, int speedupCash, bool needFinishTimer)
    {
        using var locked = entity?.Lock();
        // Found now, because the quest may no longer be active after the request.
        var quest = QuestParent;
        var response = await new Expeditions.CompleteNeedResourcesNode { node = Node, cash = speedupCash, needFinishTimer = needFinishTimer };
        ExpeditionSystem.IncrementQuestUpdateCount(quest, updateNotify: false);
        List<ItemStack> rewards = [.. response.rewards ?? []];
        if (entity.Alive() is { } building)
            DropSystem.Drop(rewards, building.Object.WorldPosition, waitDelay: DropDelay);
        return rewards;
    }
}
