using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Games;

/// <summary>A node that needs resources: the player constructs a building or makes products in a workshop.</summary>
/// <remarks>The profile contains the time at which a workshop's first product is finished, and the number of others: 2 if three are in the queue.</remarks>
public sealed class ENodeNeedResourcesBehaviour(ENodeNeedResources node, ActiveExpedition expedition) : NodeBehaviour<ENodeNeedResources>(node, expedition)
{
    /// <summary>How long rewards stay above the building before they fly to their counters, in seconds. The player first sees the building change.</summary>
    public const float DropDelay = 2;

    /// <summary>How long the player sees a finished building before the next screen opens, in seconds.</summary>
    const float LookTime = 1.5f;

    /// <summary>The argument <c>speedupCash</c> of <see cref="CompleteNode"/> if the player doesn't pay for finishing the step immediately.</summary>
    public const int NoSpeedup = -1;

    public new ENodeNeedResourcesProgress? Progress => (ENodeNeedResourcesProgress?)base.Progress;

    public ENodeResourceStep CurrentStep => Node.GetStep(Progress?.progress ?? 0);

    /// <summary>The time at which the next product or construction step is finished, or <see cref="Timestamp.Null"/> if no work is in progress.</summary>
    public Timestamp NextFinish
    {
        get
        {
            if (Progress is not { finishTime: { IsNull: false } first } work)
                return Timestamp.Null;
            int ready = GetReadySlotsCount();
            return ready < GetPaidCount(work) ? first + CurrentStep.duration * ready : Timestamp.Null;
        }
    }

    /// <summary>The number of slots to show. It decreases when fewer products are left to make than the queue can hold.</summary>
    public int ShowSlotsCount => Progress is { } work ? Math.Min(Node.StepCount - work.progress, Node.craftSlotCount) : Node.craftSlotCount;

    /// <summary>Returns how many products the player has paid for and not collected yet.</summary>
    public int GetPaidSlotsCount() => Progress is { finishTime.IsNull: false } work ? GetPaidCount(work) : 0;

    public int GetReadySlotsCount()
    {
        if (Progress is not { finishTime: { IsNull: false, Passed: true } finishTime } work)
            return 0;
        int paid = GetPaidCount(work), duration = CurrentStep.duration.value;
        if (duration <= 0)
            return paid;
        int finishedLater = (Timestamp.Now - finishTime).value / duration;
        return Math.Min(1 + finishedLater, paid);
    }

    /// <summary>Returns the item that the player gets for the current step, such as the product of a workshop.</summary>
    public ItemStack GetRewardsStack() =>
        Node.item is { Empty: false } ? ItemStack.ExpeditionItem(Node, 1) : CurrentStep.rewards.FirstOrDefault(stack => stack.exists);

    /// <summary>Pays for the node's next step, or collects what the finished steps have produced.</summary>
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

    /// <summary>Starts or finishes a construction step. The player sees a finished building for a moment before other screens open.</summary>
    async Task<List<ItemStack>> Construct(ExpeditionEntityBehaviour? entity, int speedupCash, bool needFinishTimer)
    {
        List<ItemStack> gains;
        using (AutoScreenSystem.Lock())
        {
            gains = await SendStep(entity, speedupCash, needFinishTimer);
            bool isBuilt = Expeditions.InstanceReadonly.IsNodeCompleted(Node);
            (isBuilt ? SoundConfig.C.finishConstructEvent : SoundConfig.C.startConstructEvent).PlayOnceInDefault();
            if (isBuilt)
                await LookTime;
        }
        AutoScreenSystem.TryShowScreens().Forget();
        return gains;
    }

    static int GetPaidCount(ENodeNeedResourcesProgress work) => work.craftQueueLength + 1;

    /// <summary>Returns the price for finishing the step now. It may have dropped since the player saw it, but the player never pays more.</summary>
    /// <returns><see cref="NoSpeedup"/> if the step is already finished, or the price is higher than the one that the player saw.</returns>
    static int GetCurrentPrice(Timestamp finish, int seenPrice)
    {
        if (finish.Passed)
            return NoSpeedup;
        int price = SharedUtils.GetSpeedupCashCost(finish, SpeedupType.Expedition);
        return price <= seenPrice ? price : NoSpeedup;
    }

    async Task<List<ItemStack>> SendStep(ExpeditionEntityBehaviour? entity, int speedupCash, bool needFinishTimer)
    {
        var quest = QuestParent;
        List<ItemStack> rewards;
        using (entity?.Lock())
        {
            var response = await new Expeditions.CompleteNeedResourcesNode { node = Node, cash = speedupCash, needFinishTimer = needFinishTimer };
            ExpeditionSystem.IncrementQuestUpdateCount(quest, updateNotify: false);
            rewards = [.. response.rewards ?? []];
        }
        if (entity.Alive() != null)
            DropSystem.Drop(rewards, entity!.Object.WorldPosition, waitDelay: DropDelay);
        return rewards;
    }
}
