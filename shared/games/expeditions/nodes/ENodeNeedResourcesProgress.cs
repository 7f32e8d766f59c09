using Corvane.Modules;

namespace Corvane;

/// <summary>The progress of an <see cref="ENodeNeedResources"/> goal: the player pays for each of its steps, and collects the result later.</summary>
/// <remarks>
/// One step runs at a time. The player can pay for further ones, which then wait. The cost, duration and rewards of the running step also apply to them,
/// so a goal with different steps must have only one slot. The inherited <see cref="ExpeditionNodeProgress.progress"/> is the number of collected steps.
/// </remarks>
public sealed partial class ENodeNeedResourcesProgress : ExpeditionNodeProgress<ENodeNeedResources>
{
    /// <summary>The number of paid steps that wait for the running one.</summary>
    public int craftQueueLength { get; internal set; }

    /// <summary>The time at which the running step will be finished, or null if no step is running.</summary>
    /// <remarks>If that time has passed, the step and possibly some of the waiting ones are finished, but not collected yet.</remarks>
    public Timestamp finishTime { get; internal set; }

    /// <summary>The number of steps that the player has paid for, including finished ones.</summary>
    public int ConsumedSteps => progress + PaidSteps;

    NeedResourcesPayments Payments => new(Data);

    public override void Complete(ref bool completed) => completed = progress >= Data.StepCount;

    /// <summary>Pays for a step, or collects what the finished ones have produced. See <see cref="Expeditions.CompleteNeedResourcesNode"/>.</summary>
    /// <param name="finishTimer">True to collect, false to pay.</param>
    /// <param name="cash">The diamonds for finishing the running step at once, or a negative number to let it continue. Ignored when paying.</param>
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
        int usedSlots = craftQueueLength + 1; // The running step also needs a slot.
        if (usedSlots >= Data.craftSlotCount || ConsumedSteps >= Data.StepCount)
            RequestBase.Fail("Cannot add more in craft queue", Data.ItemId, Data.fileId);
        MoveFinishedStepsToNow(step.duration);
        Payments.Spend(step);
        craftQueueLength++;
    }

    /// <summary>If all paid steps are finished, changes their times so that the last one ends now. Otherwise the next step would begin in the past.</summary>
    void MoveFinishedStepsToNow(Duration stepDuration)
    {
        var lastFinishTime = finishTime + stepDuration * craftQueueLength;
        if (lastFinishTime.Passed)
            finishTime += Timestamp.Now - lastFinishTime;
    }

    /// <summary>Gives the rewards of all finished steps. If <paramref name="cash"/> isn't negative, also finishes the running step, for diamonds.</summary>
    void Collect(ENodeResourceStep step, int cash)
    {
        if (finishTime.IsNull)
            RequestBase.Fail("Unable to finish resources timer", Data.ItemId, Data.fileId);
        int collectedBefore = progress;
        while (!finishTime.IsNull && finishTime.Passed)
            FinishStep(finishTime, step.duration);
        bool isRunning = !finishTime.IsNull;
        if (isRunning && cash >= 0)
        {
            Payments.SpendForSpeedup(finishTime, cash);
            FinishStep(Timestamp.Now, step.duration);
        }

        int collected = progress - collectedBefore;
        if (collected == 0)
            return;
        Payments.Award(step, collected);
        AnalyticsEvent.ExpeditionCraftComplete(Data, collected, Expeditions.GetEventDetails(Data.owner)).ServerTrack();
    }

    /// <summary>Counts the running step as finished, and starts the next one if there is one waiting.</summary>
    /// <param name="end">The time at which the running step was finished, and the next one begins.</param>
    /// <param name="nextDuration">The duration of the next step.</param>
    void FinishStep(Timestamp end, Duration nextDuration)
    {
        progress++;
        bool hasNext = craftQueueLength >= 1;
        finishTime = hasNext ? end + nextDuration : Timestamp.Null;
        if (hasNext)
            craftQueueLength--;
    }
}
