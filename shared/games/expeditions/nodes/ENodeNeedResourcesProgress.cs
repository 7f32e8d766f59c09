using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>The progress of an <see cref="ENodeNeedResources"/> goal: its finished steps, the running step, and the paid steps that wait for it.</summary>
/// <remarks>Steps can wait only if they are all the same. So the running step's cost, duration and rewards also apply to the waiting ones.</remarks>
public sealed class ENodeNeedResourcesProgress : ExpeditionNodeProgress<ENodeNeedResources>
{
    /// <summary>The number of paid steps that wait for the running one.</summary>
    public int craftQueueLength { get; internal set; }

    /// <summary>The time at which the running step will be finished, or null if no step is running.</summary>
    public Timestamp finishTime { get; internal set; }

    /// <summary>The number of steps that the player has paid for, including finished ones.</summary>
    public int ConsumedSteps => progress + (finishTime.IsNull ? 0 : craftQueueLength + 1);

    public override void Complete(ref bool completed) => completed = progress >= Data.StepCount;

    /// <summary>Collects what the finished steps have produced, or pays for the next one.</summary>
    /// <param name="finishTimer">True to collect, false to pay for a step.</param>
    /// <param name="cash">The diamonds that the player pays to finish the running step at once. Negative to let it continue.</param>
    internal void UpdateProgress(bool finishTimer, int cash)
    {
        var step = Data.GetStep(progress);
        if (finishTimer)
            Take(step, cash);
        else
            Pay(step);
    }

    /// <summary>Pays for a step. The step begins at once or, if another one is running, waits for it.</summary>
    void Pay(ENodeResourceStep step)
    {
        if (finishTime.IsNull)
            Begin(step);
        else if (Data.craftSlotCount >= 1) // Goals without slots don't let steps wait.
            Queue(step);
        AnalyticsEvent.ExpeditionCraftStart(Data, Expeditions.GetEventDetails(Data.owner)).ServerTrack();
    }

    void Begin(ENodeResourceStep step)
    {
        Spend(step);
        if (step.duration == Duration.Zero)
        {
            Award(step.rewards);
            progress++;
        }
        else
            finishTime = Timestamp.Now + step.duration;
    }

    void Queue(ENodeResourceStep step)
    {
        if (ConsumedSteps >= Data.StepCount || craftQueueLength >= Data.craftSlotCount - 1)
            RequestBase.Fail("Cannot add more in craft queue", Data.ItemId, Data.fileId);
        // If all earlier steps are already finished, the new step starts now, not at the time when the last one was finished.
        var waiting = step.duration * craftQueueLength;
        if ((finishTime + waiting).Passed)
            finishTime = Timestamp.Now - waiting;
        Spend(step);
        craftQueueLength++;
    }

    /// <summary>Gives the rewards of all finished steps.</summary>
    void Take(ENodeResourceStep step, int cash)
    {
        if (finishTime.IsNull)
            RequestBase.Fail("Unable to finish resources timer", Data.ItemId, Data.fileId);
        int before = progress;
        while (!finishTime.IsNull && finishTime.Passed)
            FinishStep(step, finishTime);
        if (!finishTime.IsNull && cash >= 0)
            Speedup(step, cash);

        int finished = progress - before;
        if (finished == 0)
            return;
        Award(Enumerable.Repeat(step.rewards, finished).SelectMany(rewards => rewards));
        AnalyticsEvent.ExpeditionCraftComplete(Data, finished, Expeditions.GetEventDetails(Data.owner)).ServerTrack();
    }

    /// <summary>Counts the running step as finished, and starts the next one if there is one waiting.</summary>
    /// <param name="step">The settings of both steps.</param>
    /// <param name="end">The time at which the running step was finished.</param>
    void FinishStep(ENodeResourceStep step, Timestamp end)
    {
        progress++;
        if (craftQueueLength < 1)
        {
            finishTime = Timestamp.Null;
            return;
        }
        craftQueueLength--;
        finishTime = end + step.duration;
    }

    /// <summary>Finishes the running step for diamonds. The next waiting step starts at once.</summary>
    void Speedup(ENodeResourceStep step, int cash)
    {
        if (!SharedUtils.TrySpeedup(finishTime, cash, Info(TransactionSource.ExpeditionCraftSpeedUp, CostDetails), SpeedupType.Expedition))
            RequestBase.Fail("Invalid speedup", Data.ItemId, Data.fileId);
        FinishStep(step, Timestamp.Now);
    }

    void Spend(ENodeResourceStep step) => Inventory.Instance.Spend(step.resources, Info(TransactionSource.ExpeditionSpendResource, CostDetails));

    void Award(IEnumerable<ItemStack> rewards)
    {
        var source = Data.logic == NeedResourcesLogic.Craft ? TransactionSource.ExpeditionCraftComplete : TransactionSource.ExpeditionBuildReward;
        Inventory.Instance.Award(rewards, checkStorage: false, Info(source, Expeditions.GetEventDetails(Data.owner)));
    }

    TransactionInfo Info(TransactionSource source, string? details) => new(source, Data.ItemId, Data.fileId, LocationType.Main, details);

    /// <summary>The details that analytics record for payments, as a JSON object.</summary>
    string CostDetails
    {
        get
        {
            var running = Promotions.InstanceReadonly.GetExpeditionEventProgress(Data.owner);
            return JsonSerializer.Serialize(new { expedition_guid = running?.AnalyticsGuid, stage = running?.CurrentStage, title = Data.caption.ToString() });
        }
    }
}
