using Corvane.Modules;

namespace Corvane;

/// <summary>The progress of an <see cref="ENodeNeedResources"/> goal: the player pays for each of its steps, and collects the result later.</summary>
/// <remarks>
/// One step runs at a time. The player can pay for further ones, which then wait, but only if all steps are the same. So the cost, duration and rewards of
/// the running step also apply to the waiting ones. The inherited <see cref="ExpeditionNodeProgress.progress"/> is the number of collected steps.
/// </remarks>
public sealed class ENodeNeedResourcesProgress : ExpeditionNodeProgress<ENodeNeedResources>
{
    /// <summary>The number of paid steps that wait for the running one.</summary>
    public int craftQueueLength { get; internal set; }

    /// <summary>The time at which the running step will be finished, or null if no step is running.</summary>
    /// <remarks>If that time has passed, the step and possibly some of the waiting ones are finished, but not collected yet.</remarks>
    public Timestamp finishTime { get; internal set; }

    /// <summary>The number of steps that the player has paid for, including finished ones.</summary>
    public int ConsumedSteps => progress + (finishTime.IsNull ? 0 : craftQueueLength + 1);

    NeedResourcesPayments Payments => new(Data);

    public override void Complete(ref bool completed) => completed = progress >= Data.StepCount;

    /// <summary>Collects what the finished steps have produced, or pays for the next one. See <see cref="Expeditions.CompleteNeedResourcesNode"/>.</summary>
    /// <param name="finishTimer">True to collect, false to pay for a step.</param>
    /// <param name="cash">The diamonds that the player pays to finish the running step at once. Negative to let it continue. Ignored when paying.</param>
    internal void UpdateProgress(bool finishTimer, int cash)
    {
        var step = Data.GetStep(progress);
        if (finishTimer)
            Collect(step, cash);
        else
            Pay(step);
    }

    /// <summary>Pays for a step. The step begins at once or, if another one is running, waits for it.</summary>
    void Pay(ENodeResourceStep step)
    {
        if (finishTime.IsNull)
            Begin(step);
        else if (Data.craftSlotCount >= 1)
            AddToQueue(step);
        // Without slots, no step can wait. Nothing is paid then, but analytics counts the attempt, too.
        AnalyticsEvent.ExpeditionCraftStart(Data, Expeditions.GetEventDetails(Data.owner)).ServerTrack();
    }

    void Begin(ENodeResourceStep step)
    {
        Payments.Spend(step);
        if (step.duration == Duration.Zero)
        {
            Payments.Award(step, times: 1);
            progress++;
        }
        else
            finishTime = Timestamp.Now + step.duration;
    }

    void AddToQueue(ENodeResourceStep step)
    {
        // One of the slots belongs to the running step.
        bool isFull = craftQueueLength >= Data.craftSlotCount - 1;
        if (isFull || ConsumedSteps >= Data.StepCount)
            RequestBase.Fail("Cannot add more in craft queue", Data.ItemId, Data.fileId);
        // If all earlier steps are already finished, the new one begins now. So the earlier ones are moved to end now.
        // For example, two steps of 10 minutes have ended at 12:10 and 12:20. At 13:00, they are moved to 12:50 and 13:00, so the new one ends at 13:10.
        var lastFinishTime = finishTime + step.duration * craftQueueLength;
        if (lastFinishTime.Passed)
            finishTime += Timestamp.Now - lastFinishTime;
        Payments.Spend(step);
        craftQueueLength++;
    }

    /// <summary>Gives the rewards of all finished steps. If the player pays diamonds, the running step is finished first.</summary>
    void Collect(ENodeResourceStep step, int cash)
    {
        if (finishTime.IsNull)
            RequestBase.Fail("Unable to finish resources timer", Data.ItemId, Data.fileId);
        int before = progress;
        while (!finishTime.IsNull && finishTime.Passed)
            FinishStep(step, finishTime);
        if (!finishTime.IsNull && cash >= 0)
        {
            Payments.SpendForSpeedup(finishTime, cash);
            FinishStep(step, Timestamp.Now);
        }

        int finished = progress - before;
        if (finished == 0)
            return;
        Payments.Award(step, finished);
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
}
