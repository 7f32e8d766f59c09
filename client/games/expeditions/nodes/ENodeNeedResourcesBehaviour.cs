using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Games;

/// <summary>A building site or a workshop.</summary>
public sealed class ENodeNeedResourcesBehaviour(ENodeNeedResources node, ActiveExpedition expedition) : NodeBehaviour<ENodeNeedResources>(node, expedition)
{
    /// <summary>Until the player has seen the thing itself change, in seconds.</summary>
    const float DropDelay = 2;

    /// <summary>For which the player sees what they have built before the game speaks of it, in seconds.</summary>
    const float LookTime = 1.5f;

    public new ENodeNeedResourcesProgress? Progress => (ENodeNeedResourcesProgress?)base.Progress;

    public ENodeResourceStep CurrentStep => Node.GetStep(Progress?.progress ?? 0);

    /// <summary>When the one that is being made is ready; none when none is.</summary>
    public Timestamp NextFinish => Progress is { finishTime: { IsNull: false } first } work && GetReadySlotsCount() is var ready && ready <= work.craftQueueLength
        ? first + CurrentStep.duration * ready
        : Timestamp.Null;

    /// <summary>Towards the end there is less to make than there is room for.</summary>
    public int ShowSlotsCount => Progress is { } work ? Math.Min(Node.StepCount - work.progress, Node.craftSlotCount) : Node.craftSlotCount;

    /// <summary>What can be taken now. The first is ready when the clock has run out, each of the others a step later.</summary>
    public int GetReadySlotsCount()
    {
        if (Progress is not { finishTime: { IsNull: false, Passed: true } finishTime } work)
            return 0;
        int later = CurrentStep.duration.value > 0 ? (Timestamp.Now - finishTime).value / CurrentStep.duration.value : work.craftQueueLength;
        return Math.Min(later + 1, work.craftQueueLength + 1);
    }

    /// <summary>What is made here.</summary>
    public ItemStack GetRewardsStack() =>
        Node.item is { Empty: false } ? ItemStack.ExpeditionItem(Node, 1) : CurrentStep.rewards.FirstOrDefault(stack => stack.exists);

    /// <summary>Pays for a step, or takes what is finished.</summary>
    /// <param name="entity">Where the gains fly up. None: the caller shows them.</param>
    /// <param name="speedupCash">The price that the player was shown for finishing the step that runs; below 0 to leave it running.</param>
    /// <param name="needFinishTimer">Takes, instead of paying.</param>
    /// <returns>The gains; null when the player doesn't want to pay, or something is being done already.</returns>
    public async Task<List<ItemStack>?> CompleteNode(ExpeditionEntityBehaviour? entity, int speedupCash, bool needFinishTimer)
    {
        var finish = NextFinish;
        if (Locked || speedupCash >= 0 && !await UserGlobal.EnsureEnoughCash(speedupCash, withInventory: true, LocationType.Expedition, finish, speedupType: SpeedupType.Expedition))
            return null;
        // The player may have taken their time to answer.
        if (Locked || IsStopped)
            return null;
        if (speedupCash >= 0)
            speedupCash = !finish.Passed && SharedUtils.GetSpeedupCashCost(finish, SpeedupType.Expedition) is var price && price <= speedupCash ? price : -1;
        using var locked = Lock();
        if (Node.logic == NeedResourcesLogic.Craft)
            return await SendStep(entity, speedupCash, needFinishTimer);
        List<ItemStack> gains;
        using (AutoScreenSystem.Lock())
        {
            gains = await SendStep(entity, speedupCash, needFinishTimer);
            if (Expeditions.InstanceReadonly.IsNodeCompleted(Node))
                await LookTime;
        }
        AutoScreenSystem.TryShowScreens().Forget();
        return gains;
    }

    public override void SceneLoaded(GameScene scene)
    {
        base.SceneLoaded(scene);
        TryAddBehaviour<ENodeNeedResourcesEntityState>(scene, Node.sceneRef);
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
